#!/bin/sh
# Draws, composes and renders the whole library anew from its sources (about three minutes on eight processors).
# ./build.sh                    everything
# ./build.sh traps interface    only these folders; `sounds` is the one beside this folder
# Needs python3, rsvg-convert and the font Noto Sans; the sounds also need fluidsynth, the soundfont FluidR3_GM, sox and oggenc.
set -e
cd "$(dirname "$0")"
# A folder uses what stands before it.
for folder in ${*:-figures traps tiles objects icons treasure pictures interface sounds}; do
    echo "$folder"
    if [ "$folder" = sounds ]; then
        python3 ../sounds/src/make.py
        python3 ../sounds/src/sample.py
        python3 ../sounds/src/check.py
        rm -rf ../sounds/.cache
        continue
    fi
    python3 "$folder/src/make.py"
    [ "$folder" = interface ] || python3 tools/png.py "$folder/sheet.png"
done
