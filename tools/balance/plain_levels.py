#!/usr/bin/env python3
"""Writes simple maps and waves for all levels that the tables name and that nobody has drawn yet:

    tools/balance/plain_levels.py

Existing files stay as they are, so whoever draws a level just puts its files there. The same level always comes out
the same."""
import csv
import json
import os
import random

CONTENT = os.path.join(os.path.dirname(os.path.dirname(os.path.dirname(os.path.abspath(__file__)))), 'content')
SHEETS = ['Levels', 'GoldModeLevels', 'CardModeLevels', 'GuideLevels']
WIDTH = 9
WAVES = 12
BOSSES = {'101': 29, '102': 32, '103': 34, '104': 33}  # by chapter: `UnitType`
HOME = ['111000111', '110333011', '100393001', '100333001', '110000011', '111111111']
# Pieces of way, each entered and left on either side: a bend, islands, a river with planks, a narrow pass.
PIECES = [
    ['100000001', '100000001', '111111001', '111111001'],
    ['100000001', '100000001', '100111111', '100111111'],
    ['100000001', '101101101', '101101101', '100000001'],
    ['100000001', '222##2222', '222##2222', '100000001'],
    ['100000001', '2##222##2', '100000001'],
    ['100000001', '110111011', '110111011', '100000001'],
    ['100000001', '1001{0001', '100111001', '100000001'],
]
DECORATIONS = ['common/deco_leaf', 'common/deco_button', 'common/deco_marble', 'common/deco_pencil', 'deco_tree']


def rows_of(sheet):
    with open(f'{CONTENT}/tables/{sheet}.csv', encoding='utf-8') as file:
        return list(csv.DictReader(file))


def draw_map(dice):
    """A gate, three different pieces, and the home portal below."""
    gate = dice.choice([2, 3, 4, 5, 6])
    field = ['1' * gate + 'A' + '1' * (WIDTH - gate - 1), '100000001']
    for piece in dice.sample(PIECES, 3):
        mirrored = dice.random() < 0.5
        field += [row[::-1].replace('{', '}') if mirrored else row for row in piece]
    field += ['100000001'] + HOME
    floor = [(len(field) - 1 - line, col) for line, row in enumerate(field) for col, cell in enumerate(row)
             if cell == '0' and 1 < line]
    places = dice.sample(floor, len(DECORATIONS))
    return {'route': [['A', '9']], 'field': field,
            'decorations': [{'name': name, 'row': row, 'col': col, 'offsetY': 0.1}
                            for name, (row, col) in zip(DECORATIONS, places)]}


def make_waves(row):
    """The game's generator composes them; a chapter ends with a boss."""
    waves = {'title': row['MonsterFile'], 'maxWaveCount': WAVES}
    if row['num'] == '10':
        waves['waves'] = [{'wave': WAVES, 'replaceGeneratedWave': False, 'appendToGeneratedWave': True, 'spawn': [],
                           'hasBoss': True, 'boss': BOSSES.get(row['Chapter'], BOSSES['101'])}]
    return waves


def text_of(record):
    """One row, one decoration a line."""
    lines = []
    for key, value in record.items():
        if isinstance(value, list) and value and key != 'route':
            entries = ',\n'.join('        ' + json.dumps(entry) for entry in value)
            lines.append(f'    "{key}": [\n{entries}\n    ]')
        else:
            lines.append(f'    "{key}": {json.dumps(value)}')
    return '{\n' + ',\n'.join(lines) + '\n}\n'


def write_new(folder, name, record):
    path = f'{CONTENT}/{folder}/{name}.txt'
    if os.path.exists(path):
        return
    with open(path, 'w', encoding='utf-8') as file:
        file.write(text_of(record))
    print(path)


def main():
    for sheet in SHEETS:
        for row in rows_of(sheet):
            name = row['MapFile']
            write_new('MapData', name, draw_map(random.Random(name)))
            write_new('WaveData', row['MonsterFile'], make_waves(row))
    for row in rows_of('ChallengeModeSheet'):
        write_new('WaveData', row['monster'], {'title': 'Random', 'df': float(row['df']), 'maxWaveCount': 500})


if __name__ == '__main__':
    main()
