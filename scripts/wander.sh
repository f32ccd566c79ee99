#!/usr/bin/env bash
# wander.sh GAME [PLAYERS] [FIRST_SEED] [SECONDS]
# Random fingers play on screens of all shapes: four times SECONDS each, with days between. Prints who met an error
# or a dead end, with the command that plays the same again, and how many players touched each page.
set -u
game=$1 players=${2:-40} first=${3:-1} seconds=${4:-180}
project=$(dirname "$0")/..
kinds=(rich veteran rich newcomer rich veteran first_start) sizes=(1080x2340 1536x2048 1080x2520 1080x1920)
languages=(en ja zh-CN)
# From the home window alone, fingers seldom get that deep.
doors=(MonopolyEvent SignInPopup ChallengeMenu CompoundPanel MonopolyMisssionAndShop BattlePassView ChapterView
    MailBoxPopup LevelUpView ChallengeMenuShop HandBookView MonopolyDiceBuy RolePushPopup FightRankingPanel
    MonopolyControlDiceView AFKBonusPopup ChapterSelectView DungeonModeView NoobSevenDaysView ReviewsPopup
    DailyMissionPopup VideoBuffView PiggyBankPopup TalentView FlashSalePopup NewbiePackPopup SettingView
    RoleEquipPanel CardUpgradePanel)
folder=$(mktemp -d)
failed=0
for ((seed = first; seed < first + players; ++seed)); do
    script=$folder/$seed.txt kind=${kinds[seed % 7]}
    {
        cat "$project/tests/scripts/wander/$kind.txt"
        leg=$((seed * 4))
        for pause in 3h 1d 9d 30d; do
            [[ $kind == rich || $kind == veteran ]] && echo "open ${doors[leg++ % ${#doors[@]}]}"
            printf 'wander %s\npass %s\n' "$seconds" $pause
        done
        echo "print touched"
    } >"$script"
    options=(--headless --fast --seed "$seed" --clock $((1750000000 + seed * 40000)) --size "${sizes[seed % 4]}"
        --lang "${languages[seed % 3]}" --script "$script")
    if ! "$game" "${options[@]}" --save "$folder/save" >"$folder/log" 2>&1 || grep -q '^error: ' "$folder/log"; then
        echo "FAILED: $game ${options[*]} --save EMPTY_FOLDER"
        grep -v '^touched' "$folder/log" | head -n 40
        failed=$((failed + 1))
    fi
    grep '^touched' "$folder/log" | tr '/;' '\n' | sort -u >>"$folder/touched"
    rm -rf "$folder/save"
done
for page in $(grep -oP '^    \K\w+(?= = \d+,)' "$project/ui/pages/UIName.h" | grep -vxE 'None|Count') \
    CardPanel RolePanelNew RoleEquipPanel ChallengeMenu; do
    echo "$(grep -cx "$page" "$folder/touched") $page"
done | sort -n | paste -sd ' ' | fold -sw 120
echo "$failed of $players players failed"
((failed == 0)) && rm -rf "$folder"
