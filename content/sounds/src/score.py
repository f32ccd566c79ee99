"""Reads a score (src/music/*.txt, form described in HOWTO.md), checks its harmony and renders it."""
import array, hashlib, os, random, re, subprocess, sys, tempfile
sys.dont_write_bytecode = True
from concurrent.futures import ThreadPoolExecutor, ProcessPoolExecutor
import master, synth
from synth import SR, midi, n

INSTRUMENTS = dict(musicbox=10, glock=9, celesta=8, xylo=13, marimba=12, vibes=11, harp=46, pizz=45, guitar=24, tuba=58,
                   bassoon=70, clarinet=71, oboe=68, piccolo=72, flute=73, recorder=74, ocarina=79, trumpet=56, mute=59,
                   horn=60, trombone=57, accordion=21, timpani=47, tremolo=44, strings=48, choir=52, kalimba=108,
                   dulcimer=15, bass=32, cello=42, contrabass=43, steeldrum=114, sitar=104, banjo=105, koto=107, whistle=78, organ=19)
QUALITY = {'': (0, 4, 7), 'm': (0, 3, 7), '7': (0, 4, 7, 10), 'm7': (0, 3, 7, 10), 'maj7': (0, 4, 7, 11), '6': (0, 4, 7, 9),
           'm6': (0, 3, 7, 9), 'dim': (0, 3, 6), 'dim7': (0, 3, 6, 9), 'm7b5': (0, 3, 6, 10), 'aug': (0, 4, 8), 'sus4': (0, 5, 7),
           '7sus4': (0, 5, 7, 10), '5': (0, 7), 'add9': (0, 4, 7, 2), '7b9': (0, 4, 7, 10, 1)}
CACHE = synth.CACHE
ROOM = (.5, .45, .8, .32)


class Chord:
    def __init__(self, text):
        m = re.fullmatch(r'([A-G][#b]?)([^/]*)(?:/([A-G][#b]?))?', text)
        if not m or m[2] not in QUALITY:
            raise SystemExit('unknown chord ' + text)
        self.text, self.root = text, midi(m[1].lower() + '0') % 12
        self.tones = [(self.root + q) % 12 for q in QUALITY[m[2]]]
        self.bass = midi(m[3].lower() + '0') % 12 if m[3] else self.root


def tree(text):
    """'a (b c) d' -> ['a', ['b', 'c'], 'd']"""
    stack = [[]]
    for tok in re.findall(r'[()]|[^\s()]+', text):
        if tok == '(':
            stack.append([])
        elif tok == ')':
            top = stack.pop()
            stack[-1].append(top)
        else:
            stack[-1].append(tok)
    return stack[0]


def spread(items, start, length, out):
    """Equal shares of the time for every token; '-' holds the note before it."""
    for i, it in enumerate(items):
        t, d = start + length * i / len(items), length / len(items)
        if isinstance(it, list):
            spread(it, t, d, out)
        elif it == '-':
            if out:
                out[-1][1] += d
        else:
            out.append([t, d, it])


class Score:
    def __init__(self, path):
        self.name = os.path.basename(path)[:-4]
        self.head, self.parts, self.patterns, self.sections = dict(beats=4, swing=0, loop='yes', gain=0), {}, {}, {}
        cur = None
        for no, line in enumerate(open(path, encoding='utf8'), 1):
            line = line.split(';')[0].strip()
            if not line:
                continue
            m = re.fullmatch(r'\[(\w+)(?:\s*=\s*(\w+))?\]', line)
            word, _, rest = line.partition(' ')
            rest = rest.strip()
            if m:
                cur = self.sections[m[1]] = dict(self.sections[m[2]]) if m[2] else {}
                self.fresh = set()
            elif cur is None and word == 'part':
                name, inst, *opts = rest.split()
                self.parts[name] = dict(inst=inst, level=0, pan=0, low='c3', strum=0, vel=88, gate=.95, lead=0, **{'map': {}})
                for o in opts:
                    k, _, v = o.partition('=')
                    if inst == 'drums' and len(k) == 1:
                        self.parts[name]['map'][k] = int(v)
                    else:
                        self.parts[name][k] = float(v) if re.fullmatch(r'-?[\d.]+', v) else v
            elif cur is None and word == 'pattern':
                name, _, bars = rest.partition(' ')
                self.patterns[name] = [tree(b) for b in bars.strip().strip('|').split('|')]
            elif cur is None:
                self.head[word] = rest
            elif word == 'level':                       # 'level clar -4': that part softer or louder in this section
                p, _, v = rest.partition(' ')
                cur['level'] = {**cur.get('level', {}), p: float(v)}
            else:
                if word != 'chords' and word not in self.parts:
                    raise SystemExit('%s line %d: no part %s' % (path, no, word))
                if rest[0] == '|':
                    bars = [b.strip() for b in rest.strip('|').split('|')]
                    if word in self.fresh:
                        cur[word] = cur[word] + bars
                    else:
                        cur[word] = bars
                    self.fresh.add(word)
                else:
                    cur[word] = rest
        self.beats = int(self.head['beats'])
        self.beat = 60 / float(self.head['tempo'])
        self.order = self.head['order'].split()
        self.seconds = sum(len(self.sections[s]['chords']) for s in self.order) * self.beats * self.beat
        self.read()

    # ------------------------------------------------ notes
    def read(self):
        """self.notes[part] = [(beat, beats, pitch, velocity)], self.harmony = [(beat, beats, Chord)]"""
        self.notes = {p: [] for p in self.parts}
        self.harmony, at = [], 0
        for s in self.order:
            sec = self.sections[s]
            ch = []
            for i, bar in enumerate(sec['chords']):
                spread(tree(bar), at + i * self.beats, self.beats, ch)
            ch = [(t, d, Chord(c)) for t, d, c in ch]
            self.harmony += ch
            done = {}
            for p in sorted(self.parts, key=lambda p: isinstance(sec.get(p), str) and sec[p][0] == '='):
                line = sec.get(p)
                if not line or line == 'off':
                    continue
                k = 10 ** (sec.get('level', {}).get(p, 0) / 40)
                done[p] = [(t, d, q, v * k) for t, d, q, v in self.line(s, p, line, len(sec['chords']), ch, at, done)]
                self.notes[p] += done[p]
            at += len(sec['chords']) * self.beats
        self.length = at

    def line(self, s, p, line, bars, ch, at, done):
        part, out = self.parts[p], []
        if isinstance(line, str) and line[0] == '=':                       # doubles another part
            _, src, how = line.split()
            for t, d, q, v in done[src]:
                if how == 'under':                                          # the chord tone at least a third below
                    c = self.chord(t, ch)
                    q = next(x for x in range(q - 3, q - 16, -1) if x % 12 in c.tones)
                else:
                    q += int(how)
                out.append((t, d, q, v))
            return out
        toks = []
        if isinstance(line, str):                                           # '~ pattern pattern ...'
            names, i = line[1:].split(), 0
            k = 0
            while i < bars:
                for bar in self.patterns[names[k % len(names)]]:
                    if i < bars:
                        spread(bar, at + i * self.beats, self.beats, toks)
                        i += 1
                k += 1
        else:
            if len(line) != bars:
                raise SystemExit('%s [%s] %s: %d bars, chords have %d' % (self.name, s, p, len(line), bars))
            for i, bar in enumerate(line):
                if bar == '//':
                    bar = line[i] = line[i - 1]
                spread(tree(bar), at + i * self.beats, self.beats, toks)
        low = midi(part['low'])
        for t, d, tok in toks:
            if tok in '.-':
                continue
            v, gate = part['vel'], part['gate']
            grace, roll = tok[0] == '^', False
            tok = tok.lstrip('^')
            while tok[-1] in '!?:%':
                v += {'!': 15, '?': -24}.get(tok[-1], 0)
                gate = .45 if tok[-1] == ':' else gate
                roll = roll or tok[-1] == '%'
                tok = tok[:-1]
            if part['inst'] == 'drums':
                out.append((t, d, part['map'][tok], v))
                continue
            c = self.chord(t, ch)
            window = sorted(low + (x - low) % 12 for x in c.tones)
            pitches = []
            for x in tok.split('+'):
                up = 12 * (x.count("'") - x.count(','))
                x = x.strip("',")
                if x == '*':
                    pitches += [w + up for w in window]
                elif x in tuple('wxyz'):
                    i = 'wxyz'.index(x)
                    pitches.append(window[i % len(window)] + 12 * (i // len(window)) + up)
                elif x.isdigit():
                    pc = c.bass if x == '1' else c.root if x == '8' else c.tones[min(len(c.tones) - 1, (int(x) - 1) // 2)]
                    pitches.append(low + (pc - low) % 12 + up + (12 if x == '8' else 0))
                else:
                    pitches.append(midi(x))
            if roll:
                k = max(2, round(d * 8 / 1.0))
                for i in range(k):
                    out += [(t + d * i / k, d / k, q, v - 14 + (i == 0) * 14) for q in pitches]
                continue
            if grace:
                out.append((t - .11, .1, pitches[0] - 1, v - 18))
            for i, q in enumerate(pitches):
                out.append((t + i * part['strum'] / 1000 / self.beat, d * gate, q, v))
        return out

    @staticmethod
    def chord(t, ch):
        c = ch[0][2]
        for a, d, x in ch:
            if a <= t + 1e-6:
                c = x
        return c

    # ------------------------------------------------ harmony
    def clashes(self):
        """Semitone rubs on strong beats that the chord does not contain; notes far outside an instrument's range."""
        strong = {4: (0, 2), 3: (0,), 6: (0, 3), 2: (0,)}[self.beats]
        bad = []
        for b in range(self.length):
            if b % self.beats not in strong:
                continue
            c = self.chord(b, self.harmony)
            on = [(p, q) for p, ns in self.notes.items() if self.parts[p]['inst'] not in ('drums', 'sleigh')
                  for t, d, q, v in ns if t - .05 <= b < t + d - .05 and d > .3]
            where = 'bar %d beat %d (%s)' % (b // self.beats + 1, b % self.beats + 1, c.text)
            for p, q in on:
                if q % 12 not in c.tones and any((q + k) % 12 in c.tones for k in (1, -1)):
                    bad.append('%s: %s has %s' % (where, p, name(q)))
            for i, (p, q) in enumerate(on):
                for r, u in on[i + 1:]:
                    if abs(q - u) % 12 in (1, 11) and not (q % 12 in c.tones and u % 12 in c.tones):
                        bad.append('%s: %s %s rubs %s %s' % (where, p, name(q), r, name(u)))
        return sorted(set(bad), key=bad.index)

    # ------------------------------------------------ sound
    def when(self, beat):
        s = float(self.head['swing'])
        whole, f = beat // 1, beat % 1
        f = f * (.5 + s) / .5 if f < .5 else .5 + s + (f - .5) * (.5 - s) / .5
        return (whole + f) * self.beat

    def stem(self, p):
        """Render one part alone; returns the raw stereo file and its loudness."""
        part, notes = self.parts[p], self.notes[p]
        rnd = random.Random(self.name + p)
        loop = self.head['loop'] == 'yes'
        total = n(self.seconds)
        ev = []
        mean = sum(x[2] for x in notes) / len(notes)
        for t, d, q, v in notes:
            accent = 5 if t % self.beats < .01 else 0 if t % 1 < .01 else -6
            v = v + accent + rnd.uniform(-4, 4) + (0 if part['inst'] == 'drums' else max(-8, min(8, (q - mean) * .5)))
            a = self.when(t) + rnd.uniform(0, .006)
            ev.append((a, max(.03, self.when(t + d) - self.when(t)), int(q), int(max(20, min(124, v)))))
        key = hashlib.sha1(repr((ev, part['inst'], part['pan'], total, loop, ROOM, 3)).encode()).hexdigest()[:20]
        path = os.path.join(CACHE, key + '.stem')
        if not os.path.exists(path):
            os.makedirs(CACHE, exist_ok=True)
            rounds = 2 if loop else 1
            run = [(a + r * self.seconds, d, q, v) for r in range(rounds) for a, d, q, v in ev]
            length = total * rounds + (0 if loop else n(2.5))
            with tempfile.TemporaryDirectory() as tmp:
                raw = tmp + '/a.raw'
                if part['inst'] in synth.OWN:
                    self.own(part, run, length, raw)
                else:
                    self.font(part, run, length, raw, tmp)
                a = array.array('f')
                a.frombytes(open(raw, 'rb').read())
            a.extend([0.0] * max(0, 2 * length - len(a)))
            if loop:
                fade = 1400
                b = a[2 * total:4 * total]
                before, end = a[2 * (total - fade):2 * total], len(b) - 2 * fade
                for i in range(2 * fade):               # the end of the loop turns into what led to its beginning
                    x = (i // 2 + 1) / fade
                    b[end + i] += (before[i] - b[end + i]) * x
            else:
                b = a[:2 * length]
            tmp = path + '.%d' % os.getpid()
            open(tmp, 'wb').write(b.tobytes())
            os.replace(tmp, path)
        return path, master.steady_raw(path, False)

    def font(self, part, run, length, raw, tmp):
        drums = part['inst'] == 'drums'
        ch, tick = 9 if drums else 0, lambda t: int(round(t * 1920))
        ev = [(0, bytes([0xb0 | ch, 10, int(64 + part['pan'] * .63)])), (0, bytes([0xb0 | ch, 91, 90]))]
        ev.append((0, bytes([0xc0 | ch, 0 if drums else INSTRUMENTS[part['inst']]])))
        last = {}
        for a, d, q, v in sorted(run):
            if q in last and last[q][1] > a:            # the same key struck again: let go first
                ev.remove(last[q][0])
                ev.append((tick(a) - 1, last[q][0][1]))
            off = (tick(a + d), bytes([0x80 | ch, q, 0]))
            ev += [(tick(a), bytes([0x90 | ch, q, v])), off]
            last[q] = (off, a + d)
        ev.append((tick(length / SR + .5), bytes([0xb0 | ch, 1, 0])))
        open(tmp + '/a.mid', 'wb').write(synth.midifile(ev, ppq=960))
        synth.fluid(tmp + '/a.mid', raw, ROOM)

    def own(self, part, run, length, raw):
        """Instruments that the soundfont lacks come from our own synthesiser."""
        out, keys, pan = array.array('d', bytes(8 * length)), {}, part['pan']
        make, ring = synth.OWN[part['inst']]
        synth.rnd.seed(1)
        for a, d, q, v in run:
            k = (q, v // 12)
            if k not in keys:
                keys[k] = make(440 * 2 ** ((q - 69) / 12), ring, .35 + .65 * (v // 12) / 10)
            s, o = keys[k], n(a)
            s = s[:max(0, length - o)]
            out[o:o + len(s)] = array.array('d', [x + y for x, y in zip(out[o:o + len(s)], s)])
        left, right = (100 - pan) / 200, (100 + pan) / 200
        st = array.array('f', bytes(8 * length))
        st[::2] = array.array('f', [x * left * .3 for x in out])
        st[1::2] = array.array('f', [x * right * .3 for x in out])
        open(raw + '.dry', 'wb').write(st.tobytes())
        fmt = ['-t', 'f32', '-r', str(SR), '-c', '2']
        subprocess.run(['sox', '-R', *fmt, raw + '.dry', *fmt, raw, 'reverb', '22', '50', '35', '100', '0', '-3'], check=True, stderr=subprocess.DEVNULL)

    def mixdown(self):
        """All parts together, at their level. A piece that doesn't loop has 2.5 seconds more to ring out in."""
        fmt = ['-t', 'f32', '-r', str(SR), '-c', '2']
        parts = [p for p in self.parts if self.notes[p]]
        with ThreadPoolExecutor(3) as pool:
            stems = list(pool.map(lambda p: _stem((self, p)), parts))
        cmd = ['sox', '-m']
        for p, (path, loud) in zip(parts, stems):
            g = 10 ** ((self.parts[p]['level'] - loud - 30) / 20)
            cmd += ['-t', 'f32', '-r', str(SR), '-c', '2', '-v', '%.6f' % g, path]
        with tempfile.TemporaryDirectory() as tmp:
            raw = tmp + '/mix.raw'
            subprocess.run(cmd + ['-t', 'f32', raw + '1'], check=True)
            loop = self.head['loop'] == 'yes'           # less mud, more light; a loop is filtered twice round
            subprocess.run(['sox', *(fmt + [raw + '1']) * (1 + loop), *fmt, raw, 'highpass', '45', 'equalizer', '280', '1q', '-2.5',
                            'treble', '+3.5', '3500', *(['trim', '%ds' % n(self.seconds)] if loop else [])], check=True)
            g = 10 ** ((master.MUSIC + float(self.head['gain']) - master.steady_raw(raw)) / 20)
            a = array.array('f')
            a.frombytes(open(raw, 'rb').read())
            return array.array('f', [x * g for x in a])

    def render(self, out):
        a = self.mixdown()
        if self.head['loop'] != 'yes':
            end = max(i for i, x in enumerate(a) if abs(x) > .0015) // 2 * 2 + 2
            fade = 2 * n(.3)
            a = array.array('f', [x * min(1, (end - i) / fade) for i, x in enumerate(a[:end])])
        return save(a, out)


def save(a, out, quality=2):
    if max(a) > master.CEILING or min(a) < -master.CEILING:
        a = master.limit(a, block=64)
    master.save(a, out, quality, 2)
    return len(a) / 2 / SR


def _stem(job):
    return job[0].stem(job[1])


def name(q):
    return 'c c# d d# e f f# g g# a a# b'.split()[q % 12] + str(q // 12 - 1)


def file_of(name):
    out = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'ogg', 'music', name + '.ogg')
    os.makedirs(os.path.dirname(out), exist_ok=True)
    return out


def one(path):
    s = Score(path)
    return s.name, s.render(file_of(s.name)), s.clashes()


def join(name, paths):
    """Renders several pieces into one loop: each rings out into the next, and the last into the first."""
    scores = [Score(p) for p in paths]
    out, start = array.array('f', bytes(8 * sum(n(s.seconds) for s in scores))), 0
    for s in scores:
        s.head['loop'] = 'no'
        for i, x in enumerate(s.mixdown(), start):
            out[i % len(out)] += x
        start += 2 * n(s.seconds)
    return name, save(out, file_of(name)), [s.name + ' ' + c for s in scores for c in s.clashes()]


def balance(path):
    """Each part's level in each section against the whole piece, on headphones / on a phone."""
    s = Score(path)
    parts = [p for p in s.parts if s.notes[p]]
    with ThreadPoolExecutor(8) as pool:
        stems = list(pool.map(s.stem, parts))
        print('%-8s' % s.name, ''.join('%11s' % x for x in s.order))
        for p, (raw, loud) in zip(parts, stems):
            t, jobs = 0, []
            for x in s.order:
                d = len(s.sections[x]['chords']) * s.beats * s.beat
                jobs += [(raw, False, (t, d)), (raw, True, (t, d))]
                t += d
            r = [s.parts[p]['level'] - loud + x for x in pool.map(lambda j: master.steady_raw(*j), jobs)]
            print('%-8s' % p, ''.join('%11s' % ('%d/%d' % (a, b) if a > -60 else '') for a, b in zip(r[::2], r[1::2])))


if __name__ == '__main__':
    if sys.argv[1] == '-b':
        for path in sys.argv[2:]:
            balance(path)
        sys.exit()
    for path in sys.argv[1:]:
        s = Score(path)
        print('%s: %d bars, %.1f s' % (s.name, s.length // s.beats, s.seconds))
        for c in s.clashes():
            print('  ', c)
