#!/usr/bin/env bash
# wander.sh GAME [PLAYERS] [FIRST_SEED] [SECONDS]
# Lets random fingers play on screens of all shapes: each player plays four times SECONDS, with days between. Half of
# them also put the phone away between their touches. When one meets an error or a dead end, it prints the command that
# plays the same again. At the end it prints how many players touched each page. With 200 players or more, a page that
# none has touched is a failure as well.
set -u
game=$1 players=${2:-40} first=${3:-1} seconds=${4:-180}
project=$(dirname "$0")/..
# Half of the players are usual ones; the others begin near a page that is rarely reached by chance.
usual=(rich veteran rich newcomer rich veteran first_start)
rare=(endless_run endless_buff endless_end aimed_skill cage new_trap talents_unlocked full_backpack pass_chest)
sizes=(1080x2340 1536x2048 1080x2520 1080x1920)
languages=(en ja zh-CN)
# Pages to begin with, because random taps on the home window seldom lead to them.
doors=(MonopolyEvent SignInPopup ChallengeMenu CompoundPanel MonopolyMisssionAndShop BattlePassView ChapterView
    MailBoxPopup LevelUpView ChallengeMenuShop HandBookView MonopolyDiceBuy RolePushPopup FightRankingPanel
    MonopolyControlDiceView AFKBonusPopup ChapterSelectView DungeonModeView NoobSevenDaysView ReviewsPopup
    DailyMissionPopup VideoBuffView PiggyBankPopup TalentView FlashSalePopup NewbiePackPopup SettingView
    RoleEquipPanel CardUpgradePanel CardUpGradeResultPanel ChestOpenPanel ChestOpenSecondPopup AchievementView
    AchievementTypeView CollectStarsView GrowthFundPanel PeriodicGiftPack MonthlyCardView PersonalView NewbiePackInP
    ShopView SpecialLightningPackPopup RolePackPopup ChestOpenPopup ChallengeCoinBuyPopup DynamicInfoPopup
    FunctionUnlockPopup)
# Not counted: second names of tabs and pages, pages that only cover others, and the demand to update, which can't be
# closed.
untouchable='None|Count|CardView|RoleView|HandbookView|LoadingView|WaitView|ShadeView|FightValueTips|DailyMissionTips'
untouchable+='|UpdateConfirmView'
folder=$(mktemp -d)
failed=0
for ((seed = first; seed < first + players; ++seed)); do
    script=$folder/$seed.txt turn=$((seed / 2))
    ((seed % 2)) && kind=${rare[turn % ${#rare[@]}]} || kind=${usual[turn % ${#usual[@]}]}
    {
        cat "$project/tests/scripts/wander/$kind.txt"
        leg=$((seed * 4))
        for pause in 3h 1d 9d 30d; do
            [[ $kind =~ newcomer|first_start|new_trap|talents_unlocked ]] || echo "open ${doors[leg++ % ${#doors[@]}]}"
            ((turn % 2)) && away=' away' || away=
            printf 'wander %s%s\npass %s\n' "$seconds" "$away" $pause
        done
        echo "print touched"
    } >"$script"
    options=(--headless --fast --seed "$seed" --clock $((1750000000 + seed * 40000)) --size "${sizes[turn % 4]}"
        --lang "${languages[seed % 5 % 3]}" --script "$script")
    if ! "$game" "${options[@]}" --save "$folder/save" >"$folder/log" 2>&1 || grep -q '^error: ' "$folder/log"; then
        echo "FAILED: $game ${options[*]} --save EMPTY_FOLDER"
        grep -v '^touched' "$folder/log" | head -n 40
        failed=$((failed + 1))
    fi
    grep '^touched' "$folder/log" | tr '/;' '\n' | sort -u >>"$folder/touched"
    rm -rf "$folder/save"
done
for page in $(grep -oP '^    \K\w+(?= = \d+,)' "$project/data/UIName.h" | grep -vxE "$untouchable") \
    CardPanel RolePanelNew RoleEquipPanel ChallengeMenu; do
    echo "$(grep -cx "$page" "$folder/touched") $page"
done | sort -n >"$folder/counts"
paste -sd ' ' "$folder/counts" | fold -sw 120
untouched=$(grep -c '^0 ' "$folder/counts")
echo "$failed of $players players failed, $untouched of $(wc -l <"$folder/counts") pages untouched"
((failed == 0 && (untouched == 0 || players < 200))) && rm -rf "$folder"
