"""Renders every effect and every piece into ../ogg and writes ../sounds.json. Usage: python3 make.py
With names or numbers (python3 make.py cuckoo 12 menu) it renders only those."""
import json, os, sys
sys.dont_write_bytecode = True
from concurrent.futures import ProcessPoolExecutor
import battle, master, score, skills, synth, ui
from table import JOINED, MUSIC, SOUNDS

ROOT = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))


def file_of(x, k):
    return 'ogg/sfx/%s_%s%s.ogg' % ('%03d' % x['number'] if x['number'] >= 0 else 'extra', x['name'], '_%d' % (k + 1) if x['variants'] > 1 else '')


def score_of(piece):
    return '%s/src/music/%s.txt' % (ROOT, piece)


def render(job):
    if isinstance(job, str):
        parts = [score_of(p) for p in JOINED.get(job, ())]
        name, seconds, clashes = score.join(job, parts) if parts else score.one(score_of(job))
        return name, 0, seconds, clashes
    i, k = job
    x = SOUNDS[i]
    synth.rnd.seed('%s %d' % (x['name'], k))
    sig = master.finish(x['recipe'](k), x['kind'], x['loop'])
    master.save(sig, os.path.join(ROOT, file_of(x, k)), 6 if x['loop'] else 5 if len(sig) < synth.SR / 2 else 3)
    return i, k, len(sig) / synth.SR, []


def length(path):
    return round(len(master.load(os.path.join(ROOT, path))) / synth.SR, 2)


def table():
    """sounds.json: one entry per sound number, in order, then the extras."""
    rows = []
    for x in sorted(SOUNDS, key=lambda x: x['number'] % 1000):
        files = [file_of(x, k) for k in range(x['variants'])]
        rows.append(dict(number=x['number'], name=x['name'], kind=x['kind'], feel=x['feel'], seconds=[length(f) for f in files],
                         loop=x['loop'], max=x['cap'], gain=x['gain'], files=files))
    for number, name, feel, pieces in MUSIC:
        files = ['ogg/music/%s.ogg' % p for p in pieces]
        rows.append(dict(number=number, name=name, kind='jingle' if number == 19 else 'music', feel=feel,
                         seconds=[length(f) for f in files], loop=number != 19, max=1 if number == 19 else 2, gain=1, files=files))
    rows.sort(key=lambda r: r['number'] % 1000)
    with open(ROOT + '/sounds.json', 'w', encoding='utf8') as f:
        f.write('[\n' + ',\n'.join(json.dumps(r, ensure_ascii=False) for r in rows) + '\n]\n')


if __name__ == '__main__':
    want = sys.argv[1:]
    os.makedirs(ROOT + '/ogg/sfx', exist_ok=True)
    pieces = {p: JOINED.get(p, [p]) for row in MUSIC for p in row[3]}
    jobs = [p for p, parts in pieces.items() if not want or p in want or set(parts) & set(want)]
    jobs += [(i, k) for i, x in enumerate(SOUNDS) for k in range(x['variants']) if not want or x['name'] in want or str(x['number']) in want]
    with ProcessPoolExecutor() as pool:
        for job, k, seconds, clashes in pool.map(render, jobs):
            for c in clashes:
                print(job, c)
    table()
