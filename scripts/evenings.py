#!/usr/bin/env python3
"""evenings.py GAME [LIVES] [FIRST_SEED]

Plays lives of a player with a phone and a tablet on one account, ten evenings in turn, and checks whether anything that
was bought or played was lost.

Each evening the player does a few things at random: plays, buys something for good, backs up or restores. Whatever the
game asks that evening is answered with yes, or all of it with no. What is played leaves a letter in the player's name,
so every copy of the game tells what was played in it. Neither on a device nor in the cloud may anything vanish that was
bought; letters may vanish only when the player backs up or restores and says yes. At last the player restores on each
device, and everything must be on both. In every second life the clocks are wrong on some evenings.
"""

import json
import os
import random
import shutil
import string
import subprocess
import sys
import tempfile
from pathlib import Path

EVENINGS, FIRST_CLOCK, DAY = 10, 1_750_000_000, 86_400
DAYS_OFF = 0, 0, 0, 8, -8, 15, -15  # with more, a pass that is bought then can be over on the right date
CARD_LASTS = 30 * 86_400
ANSWERS = {True: "loseBtn", False: "keepBtn"}
PAY = "wait node StandInDialog\ntap StandInDialog/yesBtn\nwait 2\n"
BACK_UP, RESTORE = "uploadBtn", "downLoadBtn"
SIGN_IN = "changeOrBindAccountBtn\nwait node StandInDialog\ntap StandInDialog/yesBtn"
STAYS = "wait 4\nopen SettingViewNew\ntap SettingViewNew/closeBtn\nwait 1\n"  # the tap answers a question first
STARTS_ANEW = "wait page LoadingView\nwait page MenuView\nwait 1\n"
PLAY = "set PlayerData.playerName {}\nset PlayerData.gem 999\nopen PowerView\nwait 0.5\ntap leftBtn\nwait 2\n"
FAR_ENOUGH = "set PlayerData.missionProgress 11010\nset PlayerData.level 7\n"  # for everything that is sold
GOODS = {name: f"open {page}\nwait 1\n{taps}{PAY}{close}" for name, page, taps, close in (
    ("fund", "GrowthFundPanel", "tap twoOffers/0/btn_pay\n", "tap GrowthFundPanel/btn_back\n"),
    ("blessings", "VideoBuffPackPopup", "tap VideoBuffPackPopup/payBtn\n", ""),
    ("newcomer pack", "NewbiePackInP", "tap NewbiePackInP/buyPack\n", "tap NewbiePackInP/closeBtn\n"),
    ("monthly card", "MonthlyCardView", "tap normal/buyBtn\n", "tap MonthlyCardView/closeBtn\n"),
    ("pass", "BattlePassView", "tap btn_buy\nwait 0.5\ntap btn_highPass\n", "tap BattlePassView/btn_back\n"),
)}


def bought(player):
    """Everything that was bought for good, by names; each monthly card has its own."""
    fund = player["growthFundData"]["growthdata"].get("1", {})
    passes = player["battlePassData"]["passData"].values()
    return ({"fund"} if fund.get("gf2_pay") else set()) \
        | ({"pass"} if any(season["isPayPass"] for season in passes) else set()) \
        | ({"blessings"} if player["isBuyVideoBuffPack"] else set()) \
        | ({"newcomer pack"} if player["newbieUnlock"] else set()) \
        | {f"monthly card {name}" for name in player["monthlyCardNormal"]["purchases"]}


class Device:
    def __init__(self, folder):
        self.save, self.player = folder, None

    def play(self, day, script):
        file = self.save.with_suffix(".txt")
        file.write_text(f"wait page MenuView\ndismiss NewbiePackPopup/closeBtn\nwait 1\n{script}print save\n")
        run = subprocess.run([sys.argv[1], "--headless", "--fast", "--seed", "1", "--save", self.save,
                              "--clock", str(FIRST_CLOCK + day * DAY), "--script", file],
                             capture_output=True, text=True, env={**os.environ, "TZ": "UTC"})
        if run.returncode:
            raise RuntimeError(f"{script}{run.stdout[-300:]}{run.stderr[-300:]}")
        self.player = json.loads(run.stdout.rsplit("save = ", 1)[1])["player"]


class Life:
    def __init__(self, folder, seed):
        self.chance, self.folder = random.Random(seed), folder
        self.devices = [Device(folder / "phone"), Device(folder / "tablet")]
        self.cloud, self.letters = None, iter(string.ascii_letters)
        self.everBought = {}  # and on which evening
        self.daysOff = DAYS_OFF if seed % 2 else (0,)

    def places(self):
        return {"phone": self.devices[0].player, "tablet": self.devices[1].player, "cloud": self.cloud}

    def lasting(self, goods, evening):
        """Leaves out the monthly cards that are over."""
        return {good for good in goods
                if not good.startswith("monthly card") or (evening - self.everBought[good]) * DAY < CARD_LASTS}

    def visit(self, device, evening, script, says):
        """Plays with the cloud that both devices share. Gives what is wrong afterwards."""
        before = self.places()
        shared = self.folder / "cloud.json"
        device.save.mkdir(exist_ok=True)
        if shared.exists():
            shutil.copy(shared, device.save)
        day = evening + (self.chance.choice(self.daysOff) if evening < EVENINGS else 0)
        device.play(day, f"dismiss ConfirmView/{ANSWERS[says]}\ndismiss PurchaseResultPopup/txt_Tips\n{script}")
        if (device.save / "cloud.json").exists():
            shutil.copy(device.save / "cloud.json", shared)
            self.cloud = json.loads(json.loads(shared.read_text()).get("userData") or "null")
        self.everBought = dict.fromkeys(bought(device.player), evening) | self.everBought
        for good, taps in GOODS.items():
            if taps in script and good not in " ".join(bought(device.player)):
                yield f"{device.save.name}: {good} was bought this evening and is gone"
        isAsked = says and "SettingViewNew" in script
        for place, now in self.places().items():
            was = before[place]
            gone = self.lasting(bought(was) - bought(now), evening) if was else set()
            if gone:
                yield f"{place}: bought and gone: {gone}"
            if was and not isAsked and set(was["playerName"]) - set(now["playerName"]):
                yield f"{place}: gone unasked: {was['playerName']} became {now['playerName']}"

    def settings(self, button, says):
        takesTheCloud = says and button != BACK_UP and self.cloud
        return f"open SettingViewNew\nwait 0.5\ntap {button}\n{STARTS_ANEW if takesTheCloud else STAYS}"

    def plans(self, device, says):
        """What the player does this evening."""
        if not device.player:
            return FAR_ENOUGH + PLAY.format(next(self.letters)) + self.settings(SIGN_IN, says)
        name = device.player["playerName"]
        wanted = [good for good in GOODS if good not in " ".join(bought(device.player))]
        script = ""
        for _ in range(self.chance.randint(0, 3)):
            if self.chance.random() < 0.5:
                name += next(self.letters)
                script += PLAY.format(name)
            elif wanted:
                script += GOODS[wanted.pop(self.chance.randrange(len(wanted)))]
        button = self.chance.choice([None, BACK_UP, RESTORE])
        return script + (self.settings(button, says) if button else "")

    def faults(self):
        for evening in range(EVENINGS):
            device, says = self.devices[evening % 2], self.chance.random() < 0.5
            yield from self.visit(device, evening, self.plans(device, says), says)
        for device in self.devices + self.devices[:1]:
            yield from self.visit(device, EVENINGS, self.settings(RESTORE, True), True)
        for device in self.devices:
            missing = self.lasting(self.everBought.keys() - bought(device.player), EVENINGS)
            if missing:
                yield f"{device.save.name}, at last: missing {missing}"


def main():
    lives, seed = (int(sys.argv[i]) if len(sys.argv) > i else usual for i, usual in ((2, 100), (3, 1)))
    count = 0
    for life in range(seed, seed + lives):
        with tempfile.TemporaryDirectory() as folder:
            for fault in Life(Path(folder), life).faults():
                count += 1
                print(f"FAULT in life {life}: {fault}", flush=True)
        print(f"{life - seed + 1} lives, {count} faults", end="\r", flush=True)
    print(f"{lives} lives, {count} faults")
    return 1 if count else 0


if __name__ == "__main__":
    sys.exit(main())
