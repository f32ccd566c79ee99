#!/usr/bin/env python3
"""Checks who includes whom: engine/ includes nothing of the game, and a header only its own row or one before it."""
import re
import sys
from pathlib import Path

# The same rows as in the table of docs/architecture.md.
ROWS = [["engine"], ["core", "ui", "data", "services"], ["battle"], ["online", "menu", "meta"], ["app", "tools"],
        ["tests", "bench"]]
ROW_OF = {folder: number for number, row in enumerate(ROWS) for folder in row}
ROOT = Path(__file__).resolve().parent.parent


def faults():
    for folder, row in ROW_OF.items():
        endings = (".h", ".inl", ".cpp") if folder == "engine" else (".h", ".inl")
        for file in sorted(file for file in (ROOT / folder).rglob("*") if file.suffix in endings):
            for number, line in enumerate(file.read_text().splitlines(), 1):
                included = re.match(r'#include "((\w+)/.*)"', line)
                if included and ROW_OF.get(included[2], row) > row:
                    yield f"{file.relative_to(ROOT)}:{number}: {included[1]} lies in a later row than {folder}/"


sys.exit("\n".join(faults()) or 0)
