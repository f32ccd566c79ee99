#!/usr/bin/env python3
"""Checks who includes whom: engine/ includes nothing of the game, and a header only its own row or one before it.
A header with a REGISTER_… line must reach what declares it, and the components that its FIELDS refer to, unless they
lie in its folder. The usual build hides when it doesn't, because it compiles sources in bundles; `inspect` fails."""
import re
import sys
from pathlib import Path

# The same rows as in the table of docs/architecture.md.
ROWS = [["engine"], ["data"], ["core"], ["ui"], ["services"], ["meta", "online"], ["battle"], ["menu"], ["start"],
        ["app", "tools"], ["tests", "bench"]]
ROW_OF = {folder: number for number, row in enumerate(ROWS) for folder in row}
ROOT = Path(__file__).resolve().parent.parent
TEXTS = {file.relative_to(ROOT).as_posix(): file.read_text()
         for folder in ROW_OF for file in sorted((ROOT / folder).rglob("*")) if file.suffix in (".h", ".inl", ".cpp")}
HEADERS = [file for file in TEXTS if not file.endswith(".cpp")]


def includes(file):
    return re.findall(r'^#include "(.*)"', TEXTS.get(file, ""), re.MULTILINE)


def reached_from(header):
    reached = [header]
    for file in reached:
        reached += [included for included in dict.fromkeys(includes(file)) if included not in reached]
    return reached


def wrong_rows():
    for file in TEXTS:
        folder = file.split("/")[0]
        if file not in HEADERS and folder != "engine":
            continue
        for included in includes(file):
            if ROW_OF.get(included.split("/")[0], 0) > ROW_OF[folder]:
                yield f"{file}: {included} lies in a later row than {folder}/"


def unknown_registrations():
    declared_in = {name: file for file in HEADERS for name in re.findall(r"^#define (REGISTER_\w+)", TEXTS[file], re.M)}
    for file in HEADERS:
        for name in sorted(set(re.findall(r"^(REGISTER_\w+)", TEXTS[file], re.M))):
            if declared_in.get(name) not in reached_from(file):
                yield f"{file}: {name} needs {declared_in.get(name, 'a declaration')}"


def unknown_components():
    defined_in = {name: file for file in HEADERS for name in re.findall(r"^class (\w+)[^;]*?\{", TEXTS[file], re.M)}
    for file in HEADERS:
        if not re.search(r"^REGISTER_COMPONENT", TEXTS[file], re.M):
            continue
        fields = set(re.findall(r"\w+", " ".join(re.findall(r"FIELDS\((.*?)\);", TEXTS[file], re.S))))
        for name in re.findall(r"^class (\w+);", TEXTS[file], re.M):
            referring = " ".join(re.findall(rf"\bRef<{name}>+ ([^;(]*);", TEXTS[file]))
            home = defined_in.get(name, "")
            if (fields & set(re.findall(r"\w+", referring)) and Path(home).parent != Path(file).parent
                    and home not in reached_from(file)):
                yield f"{file}: a field refers to {name}, which needs {home}"


sys.exit("\n".join([*wrong_rows(), *unknown_registrations(), *unknown_components()]) or 0)
