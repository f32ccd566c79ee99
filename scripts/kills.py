#!/usr/bin/env python3
"""kills.py GAME [KILLS] [FIRST_SEED]

Kills the game at random moments, starts it again, and checks whether anything was lost or doubled.

An episode is a few random taps of a rich player on one page, with a rest after each and a midnight among them, or one
of the tests' scripts. Each has its own seed and clock, so it is the same every time. First it is played to its end and
prints what the player has before each tap. Then it is played again and killed somewhere after a tap. The next start
must give the player what they had before that tap, or everything that the tap brought. Anything in between, anything
older and anything doubled is a fault. Every fourth kill comes after the rest, when everything that the tap brought must
have been written.
"""

import collections
import itertools
import json
import random
import re
import shutil
import subprocess
import sys
import tempfile
import time
from pathlib import Path

TAPS, REST_SECONDS, KILLS_AN_EPISODE, EPISODES_A_PLAYER = 10, 5, 8, 8
PAGES = """ShopView ShopView CardPanel RolePanelNew RoleEquipPanel CompoundPanel CompoundPanel TalentView MailBoxPopup
    MonopolyEvent MonopolyEvent MonopolyMisssionAndShop DailyMissionPopup SignInPopup AFKBonusPopup QuickAFKBonusPopup
    BattlePassView GrowthFundPanel NoobSevenDaysView CollectStarsView PeriodicGiftPack FlashSalePopup
    MonthlyCardView PiggyBankPopup VideoBuffView HandBookView ChallengeMenuShop PowerView""".split()
SCRIPTS = "campaign dungeons endless equipment board online shop cards missions pass_and_events talents".split()
FIRST_CLOCK = 1_750_000_000
CLOCK_STEP = 130_000  # seconds between a player's episodes: more than a day, as each goes on into the next
MIDNIGHT = "pass 24h"  # the game stays open; the step counts as a tap
SCRIPT_SEED = 5  # the seed that the tests use

RICH = "wait page MenuView\ngive everything\nopen RoleEquipPanel stocked\n"
# Fields that don't matter to the player: those that only analytics and badges read, those that the game computes anew
# each time, and the achievements, which are switched off and emptied by each start.
IGNORED = re.compile(r"lastUpdate|videoTime|MissionTaskShowId|curFightVlue|redDot|readFunc|monthlyCardRead|_isRead|"
                     r"history\.lines\.\d+\.id|purchases|"  # random names
                     r"IAP_LogEventData|achievementData|curEquip|firstMultiReward\.11616|afkData\.(q?abk|ac|curTier)")
# Counters for missions, which are written only once a second during a battle.
TALLIES = re.compile(r"dayKillCount|MissionStructs|noobSevenDaysStruct|meetUnits|hasMetUnitid")
# What a new day draws by lot. That differs from run to run when a payment has waited for the disk before, and a start
# may draw what the killed game hadn't.
DRAWN = re.compile(r"dailyOffersItems|dailyMissionStructs")
TURN = re.compile(r"cellIdx|iceCount|roleClipNum")
MOMENT = re.compile(r'"20\d\d-\d\d-\d\dT[^"]*"|\b0?17\d{11}\b')  # a payment may be granted by a later start


def flatten(value, path=""):
    if not value or IGNORED.search(path):
        return {}
    if isinstance(value, list):
        value = dict(enumerate(value))
    if not isinstance(value, dict):
        return {path: value}
    return {leaf: found for key in value for leaf, found in flatten(value[key], f"{path}.{key}").items()}


def read_save(line):
    save = json.loads(MOMENT.sub("true", line.removeprefix("save = ")))
    player, shop = save["player"], save["player"]["shopData"]
    save["mail"]["mailDatas"].sort(key=str)  # pages sort mails and items, and mark those that can be merged
    player["equipAll"] = collections.Counter(str({**item, "b": False}) for item in player["equipAll"])
    shop["firstMultiReward"] = {row: not is_open for row, is_open in shop["firstMultiReward"].items()}  # missing: open
    player["chestLv"] = max(player["chestLv"], 1)  # the game reads 0 as 1
    return flatten(save)


def differences(a, b):
    return {path: (a.get(path), b.get(path)) for path in sorted(a.keys() | b.keys()) if a.get(path) != b.get(path)}


def battle_count(save):
    """Gives what grows while a battle runs: how many enemies were beaten today, and how many kinds were ever met."""
    return save.get(".player.dayKillCount", 0) + sum(path.startswith(".player.meetUnits.") for path in save)


class Game:
    """One run of the program, with the save in that folder."""

    def __init__(self, save, script, seed, clock):
        file = save.with_suffix(".txt")
        file.write_text(script)
        self.command = [sys.argv[1], "--headless", "--fast", "--seed", str(seed), "--clock", str(clock),
                        "--script", str(file), "--save", str(save)]
        self.process = subprocess.Popen(self.command, stdout=subprocess.PIPE, stderr=subprocess.STDOUT, text=True)
        self.errors = []

    def saves(self):
        """Gives each save that the program prints, with the real time of its printing."""
        for line in self.process.stdout:
            if line.startswith("save = "):
                yield line, time.monotonic()
            elif line.startswith("error: "):
                self.errors.append(line.strip())

    def finish(self):
        told = list(self.saves())
        if self.process.wait() != 0:
            self.errors.append(f"ended with {self.process.returncode}")
        return told

    def kill(self):
        """Kills the program. Returns how many more saves it had printed, or None when it had ended by itself."""
        self.process.kill()
        more = sum(line.endswith("\n") for line, _ in self.saves())
        return more if self.process.wait() == -9 else None


class Episode:
    """Plays the steps, starting with the save in `player`, which may be empty. The folder `whole` keeps the result."""

    def __init__(self, player, steps, seed, clock):
        self.player, self.folder, self.steps, self.seed, self.clock = player, player.parent, steps[1:], seed, clock
        self.parts = [f"{step}\nprint save\n" for step in steps]
        self.after_quitting = {}
        game = self.play("whole")
        told = game.finish()
        self.errors = game.errors
        self.saves = [read_save(line) for line, _ in told]
        self.clocks = [json.loads(line.removeprefix("save = "))["player"]["lastUpdate"] for line, _ in told]
        self.seconds = [b - a for (_, a), (_, b) in zip(told, told[1:])]

    def play(self, name, parts=None):
        shutil.rmtree(self.folder / name, ignore_errors=True)
        shutil.copytree(self.player, self.folder / name)
        script = "".join(self.parts[:parts]) if parts else "".join(self.parts) + "wait 5\n"
        return Game(self.folder / name, script, self.seed, self.clock)

    def changes(self, step):
        return differences(self.saves[step], self.saves[step + 1])

    def is_tap(self, step):
        return self.steps[step].startswith(("tap", "poke", MIDNIGHT))

    def quit_and_start(self, step, starts):
        """Gives the saves before and after the step when the player quits there. They may differ from the usual ones,
        because a start can begin a day or count a login."""
        if (step, starts) not in self.after_quitting:
            self.after_quitting[step, starts] = []
            for parts in step + 1, step + 2:
                self.play("quit", parts).finish()
                told = [self.start("quit", step).finish() for _ in range(starts)][-1]
                self.after_quitting[step, starts].append(read_save(told[0][0]))
        return self.after_quitting[step, starts]

    def missing(self, step, found, wanted):
        """Gives the differences to the two saves that are expected before and after the step."""
        both = [differences(save, found) for save in wanted]
        if any("pass " in played for played in self.steps[:step + 1]):
            both = [{path: pair for path, pair in one.items() if not DRAWN.search(path)} for one in both]
        second_ago = self.saves[max(step - 2, 0)]  # steps in a battle take at least half a second
        counts = [battle_count(save) for save in (second_ago, found, self.saves[step + 1])]
        if counts[0] < counts[2] and counts == sorted(counts):
            return [{path: pair for path, pair in one.items() if not TALLIES.search(path)} for one in both]
        return both

    def kill_in(self, step, chance):
        """Kills the game in that step. Returns the step in which it really happened, or None when that isn't a tap."""
        is_late = chance.random() < 0.25 and step + 1 < len(self.seconds) and self.is_tap(step + 1)
        step += is_late  # kills at the very beginning of the next step
        game = self.play("killed")
        for printed, _ in enumerate(game.saves()):
            if printed == step:
                break
        time.sleep(0 if is_late else self.seconds[step] * chance.random() ** 3)  # most happens right after the tap
        more = game.kill()
        if more is None or step + more >= len(self.seconds) or not self.is_tap(step + more):
            return None
        return step + more

    def start(self, name, step):
        return Game(self.folder / name, "wait page MenuView\nwait 1\nprint save\n", self.seed, self.clocks[step + 1] + 1)

    def judge(self, step, chance):
        """Starts the killed game again; sometimes that start is killed as well."""
        starts = 1 + (chance.random() < 0.2)
        if starts == 2:
            game = self.start("killed", step)
            time.sleep(chance.random() * 0.3)
            game.kill()
        game = self.start("killed", step)
        told = game.finish()
        if game.errors:
            return f"FAULT at the next start: {game.errors}"
        found = read_save(told[0][0])
        before, after = self.missing(step, found, self.saves[step:step + 2])
        for whole_starts in range(1, starts + 1):  # a killed start may have finished its work
            if before and after:
                before, after = self.missing(step, found, self.quit_and_start(step, whole_starts))
        if not before or not after:
            return "as after the tap" if before else "as before the tap"
        if any("cellIdx" in path for path in before) and not any(TURN.search(path) for path in after):
            return "a turn on the board, finished by the start with chances of its own"
        return f"FAULT\n  (before, found): {before}\n  (after, found): {after}"


def episodes(folder, first_seed):
    """Gives episodes with their names, without end. A rich player's episode begins where the one before has ended."""
    rich, new = folder / "rich", folder / "new"
    new.mkdir()
    for seed in itertools.count(first_seed, EPISODES_A_PLAYER):
        shutil.rmtree(rich, ignore_errors=True)
        Game(rich, RICH, seed, FIRST_CLOCK - 90_000).finish()
        for age in range(EPISODES_A_PLAYER):
            page = PAGES[(seed + age) % len(PAGES)]
            steps = [f"wait page MenuView\nwait 1\nopen {page}\nwait 3"] + [f"poke {REST_SECONDS}"] * TAPS
            steps.insert(1 + TAPS // 2, f"{MIDNIGHT}\nwait 1")
            yield page, Episode(rich, steps, seed + age, FIRST_CLOCK + age * CLOCK_STEP)
            shutil.rmtree(rich)
            (folder / "whole").rename(rich)
        for turn in range(2):
            name = SCRIPTS[(seed // EPISODES_A_PLAYER * 2 + turn) % len(SCRIPTS)]
            text = (Path(__file__).parent.parent / f"tests/scripts/{name}.txt").read_text()
            yield name, Episode(new, re.split(r"\n(?=tap |set |open |pass )", text), SCRIPT_SEED, FIRST_CLOCK)


def main():
    wanted, seed = (int(sys.argv[i]) if len(sys.argv) > i else usual for i, usual in ((2, 1000), (3, 1)))
    chance = random.Random(seed)
    kills, outcomes, changed = collections.Counter(), collections.Counter(), collections.Counter()
    with tempfile.TemporaryDirectory() as folder:
        for name, episode in episodes(Path(folder), seed):
            if episode.errors:
                outcomes["faults"] += 1
                print(f"FAULT in {name}, seed {episode.seed}, without a kill: {episode.errors}", flush=True)
            steps = [step for step in range(len(episode.seconds)) if episode.is_tap(step) and episode.changes(step)]
            for _ in range(min(KILLS_AN_EPISODE, 3 * len(steps), wanted - kills.total())):
                step = episode.kill_in(chance.choice(steps), chance)
                if step is None:
                    continue
                outcome = episode.judge(step, chance)
                kills[name] += 1
                changed.update({path.split(".")[2] for path in episode.changes(step)})
                if outcome.startswith("FAULT"):
                    print(f"{name}, seed {episode.seed}, step {step}, {episode.steps[step].splitlines()[0]}: {outcome}")
                    outcome = "faults"
                outcomes[outcome] += 1
            print(f"{kills.total()} kills: {dict(outcomes)}", end="\r", flush=True)
            if kills.total() >= wanted:
                break
    print(f"killed in: {dict(kills)}\nthose taps changed: {dict(changed)}\n{kills.total()} kills: {dict(outcomes)}")
    return 1 if outcomes["faults"] else 0


if __name__ == "__main__":
    sys.exit(main())
