#!/usr/bin/env bash
# wander.sh GAME [PLAYERS] [FIRST_SEED]
# Random fingers play a quarter of an hour each, on screens of all shapes. Prints who met an error or a dead end,
# with the command that plays the same again.
set -u
game=$1 players=${2:-40} first=${3:-1}
beginnings=$(dirname "$0")/../tests/scripts/wander
kinds=(veteran newcomer veteran) sizes=(1080x2340 1536x2048 1080x2520 1080x1920)
folder=$(mktemp -d)
failed=0
for ((seed = first; seed < first + players; ++seed)); do
    script=$folder/$seed.txt
    { cat "$beginnings/${kinds[seed % 3]}.txt"; printf 'wander 120\nwander 240\npass 7d\n%.0s' 1 2; } >"$script"
    options=(--headless --fast --seed "$seed" --size "${sizes[seed % 4]}" --script "$script")
    if ! "$game" "${options[@]}" --save "$folder/save" >"$folder/log" 2>&1 || grep -q '^error: ' "$folder/log"; then
        echo "FAILED: $game ${options[*]} --save EMPTY_FOLDER"
        tail -n 18 "$folder/log"
        failed=$((failed + 1))
    fi
    rm -rf "$folder/save"
done
echo "$failed of $players players failed"
((failed == 0)) && rm -rf "$folder"
