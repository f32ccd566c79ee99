"""Walls of toy blocks. Every chapter builds them from a material of its own, so that their edges differ in shape, not only in colour.
All share the silhouette of joining.py, hence shadows and special walls fit to any of them. What repeats along an edge sits
every 32 units, in the middle of its stretch, so it runs on in the next tile."""
from tile_kit import *

STEPS = (16, 48, 80, 112)
IRON, IRON_D, IRON_L = "#8D98A9", "#4C5566", "#C3CBD6"


def wall(p, mask):
    return MATERIALS[p["walls"]](p, mask)


class Shape:
    """A wall cell's outlines and what of it is open."""

    def __init__(self, mask, r=14, bend=.552):
        self.mask, self.r, self.bend = mask, r, bend
        self.up, self.right, self.down, self.left = (not mask & side for side in (U, R, D, L))
        self.all = self.cut(0, False)
        self.top = self.cut(0)

    def cut(self, by, face=True):
        """the top, or with its front face the whole, `by` smaller on the open sides"""
        r = max(4, self.r - by)
        return outline(self.mask, I + by, I + by, I + by + (F if face else 0), I + by, r, 4 + by, bend=self.bend)

    def span(self, by=0):
        """from left to right on the front face"""
        return (I + by if self.left else 0), T - (I + by if self.right else 0)

    def ground(self, p):
        """shadow on the floor, and the front's colour below everything"""
        shadow = outline(self.mask, I, I, I, I, self.r, 4, 40, bend=self.bend)
        return path(shadow, INK, extra=f' fill-opacity=".26" transform="translate({SX + I},{SY + I})"') + path(self.all, p["face_shade"])

    def grooves(self, c, w, extra=""):
        """where this cell's block meets the next ones"""
        y1 = Y if self.down else T
        return "".join(line(*ends, c, w, extra, "butt") for side, ends in
                       ((L, (0, 0, 0, y1)), (R, (T, 0, T, y1)), (U, (0, 0, T, 0)), (D, (0, T, T, T))) if self.mask & side)

    def ring(self, outer, inner, c):
        """an edge round the top, between two distances from its outline"""
        return path(self.cut(outer) + self.cut(inner), c, extra=' fill-rule="evenodd"')


def bevel(s, p, e=6):
    """the top of one block: light upper left edge, darker lower right edge"""
    side = lambda open_: I + 2 if open_ else 2
    rad = lambda a, b: s.r if a and b else 9
    return block(side(s.left), side(s.up), T - side(s.right), Y if s.down else T - 2, p["top"], p["top_light"], p["top_shade"],
                 (rad(s.up, s.left), rad(s.up, s.right), rad(s.down, s.right), rad(s.down, s.left)), e)


def timber(p, mask):
    """meadow: wooden blocks behind a picket fence"""
    s = Shape(mask)
    b = s.ground(p) + path(s.top, p["seam"]) + bevel(s, p)
    for x, y, n in ((34, 34, 44), (62, 58, 34)): b += path(f"M{x},{y}q{n / 2},-7 {n},0", stroke=p["top_shade"], w=3, extra=' stroke-opacity=".55"')
    b += path(s.top, "none", INK, 4)
    if s.down:
        b += rect(*(lambda a, z: (a, Y, z - a, F))(*s.span()), p["face_shade"])
        for x in STEPS:
            d = f"M{x - 13},{T - I}V{Y + 2}Q{x - 12},{Y - 4} {x},{Y - 13}Q{x + 12},{Y - 4} {x + 13},{Y + 2}V{T - I}Z"
            b += path(d, p["face"], INK, 3.5) + path(f"M{x + 6},{T - I - 1}V{Y - 5}Q{x + 11},{Y - 1} {x + 11.5},{Y + 3}V{T - I - 1}Z", p["face_shade"], extra=' fill-opacity=".7"')
            b += line(x - 7, Y + 5, x - 7, Y + 22, p["face_light"], 4) + circ(x, Y + 27, 2.6, INK)
    return b + path(s.all, "none", INK, 5)


def merlon(p, x, y, w, h, face):
    """one tooth of a battlement: its lit top, and its front below"""
    return (rect(x - w / 2, y, w, h + face, p["face_light"], 4, INK, 3.5) + rect(x - w / 2 + 1.5, y + 1.5, w - 3, h - 1, p["top_light"], 3))


def sandcastle(p, mask):
    """desert: pressed out of wet sand, with battlements"""
    s = Shape(mask, 10)
    rnd = random.Random(mask)
    b = s.ground(p) + path(s.top, p["top_shade"]) + path(s.cut(5), p["top"]) + s.grooves(p["top_shade"], 4)
    for _ in range(4): b += circ(rnd.uniform(26, 102), rnd.uniform(24, Y - 12), rnd.choice((1.8, 2.4)), rnd.choice((p["top_shade"], p["top_light"])))
    b += path(s.top, "none", INK, 4)
    x0, x1 = s.span()
    if s.down:
        b += rect(x0, Y, x1 - x0, F - I, p["face"])
        b += rect(x0, Y + 26, x1 - x0, 11, p["face_shade"]) + line(x0, Y + 25, x1, Y + 25, p["face_light"], 3, cap="butt")
    thirds = (21, 64, 107)
    if s.up:
        for x in thirds: b += merlon(p, x, I, 25, 11, 6)
    for open_, x in ((s.left, I + 9), (s.right, T - I - 9)):
        for y in thirds if open_ else ():
            if not (s.down and y > Y - 10) and not (s.up and y < 30): b += merlon(p, x, y - 14, 18, 20, 6)
    if s.down:
        for x in thirds: b += merlon(p, x, Y - 14, 25, 14, 15)
    return b + path(s.all, "none", INK, 5)


def ironclad(p, mask):
    """forge: brickwork under riveted plates with cut corners"""
    s = Shape(mask, 20, 0)
    b = s.ground(p) + path(s.top, p["top"]) + s.grooves(p["top_shade"], 5)
    b += s.ring(0, 18, INK) + s.ring(0, 15, IRON) + s.ring(2, 6, IRON_L)
    for x, y in ((34, 34), (94, 34), (34, Y - 26 if s.down else 94), (94, Y - 26 if s.down else 94)): b += circ(x, y, 3.4, p["top_shade"]) + circ(x - 1, y - 1, 1.6, p["top_light"])
    x0, x1 = s.span()
    for x in STEPS:
        if s.up: b += circ(x, I + 9, 3.2, IRON_D)
        if s.down: b += circ(x, Y - 9, 3.2, IRON_D)
    for y in STEPS:
        if s.down and y > Y - 12: continue
        if s.left: b += circ(I + 9, y, 3.2, IRON_D)
        if s.right: b += circ(T - I - 9, y, 3.2, IRON_D)
    if s.down:
        b += rect(x0, Y, x1 - x0, F - I, p["seam"])
        for k, y in enumerate((Y + 3, Y + 20)):
            for x in range(-16 * k, T, 32):
                a, z = max(x + 2, x0 + 2 if s.left else -9), min(x + 30, x1 - 2 if s.right else T + 9)
                b += rect(a, y, z - a, 14, p["face"], 3) + line(a + 3, y + 3, z - 4, y + 3, p["face_light"], 2.5)
    return b + path(s.top, "none", INK, 4) + path(s.all, "none", INK, 5)


def snowcap(p, mask):
    """snow hills: blocks of ice under a thick cover of snow that hangs over the edge"""
    s = Shape(mask, 24)
    snow, shade = "#F7FAFF", "#C3D3EC"
    b = s.ground(p) + path(s.top, p["top"]) + s.grooves(p["top_light"], 3.5, ' stroke-opacity=".7"') + s.ring(0, 18, shade) + s.ring(0, 16, snow)
    for x in STEPS:
        if s.up: b += circ(x, I + 12, 12, snow, ry=10)
        if s.left and not (s.down and x > Y - 8): b += circ(I + 12, x, 10, snow, ry=12)
        if s.right and not (s.down and x > Y - 8): b += circ(T - I - 12, x, 10, snow, ry=12)
        if s.down: b += circ(x, Y - 8, 12, snow, ry=11)
    b += path(s.top, "none", INK, 4)
    x0, x1 = s.span()
    if s.down:
        b += block(x0 + 2, Y, x1 - 2, T - I, p["face"], p["face_light"], p["face_shade"], (2, 2, 12, 12), 7)
        d = f"M{x0},{Y - 4}V{Y + 2}"
        for x, h in zip(STEPS, (20, 11, 25, 14)):
            a, z = max(x - 16, x0), min(x + 16, x1)
            d += f"C{a + 1},{Y + h + 4} {z - 1},{Y + h + 4} {z},{Y + 2}"
        b += path(d + f"V{Y - 4}Z", snow) + path(d[d.index("V"):].replace("V", f"M{x0},", 1), stroke=INK, w=3.5)
        b += rect(x0, Y - 6, x1 - x0, 9, snow)
    return b + path(s.all, "none", INK, 5)


# ---------------------------------------------------------------- patterns in the tops
def mark(p, k, y):
    """tone in tone, so that it never looks like a thing; y: its middle"""
    return group(MARKS[p["walls"]][k - 1](p["top_shade"], p["top_light"]), f'transform="translate(64,{y:g})"')


def moving(y):
    """a striped sign, on blocks that slide; y: its middle"""
    stripes = "".join(path(f"M{x},15l12,-30h12l-12,30z", INK) for x in (-34, -12, 10))
    sign = rect(-36, -17, 72, 34, "#F9CC4B", 7) + stripes + rect(-36, -17, 72, 34, "none", 7, INK, 5)
    return group(sign, f'transform="translate(64,{y:g})"')


def rays(n, a, b, turn=0):
    """n strokes round 0,0, from distance a to b"""
    return "".join(f"M{a * math.cos(t):.1f},{a * math.sin(t):.1f}L{b * math.cos(t):.1f},{b * math.sin(t):.1f}"
                   for t in (math.radians(turn + 360 * i / n) for i in range(n)))


def burnt(d, dark, lit):
    return path(d, stroke=lit, w=5, extra=' transform="translate(1.5,2)"') + path(d, dark, dark, 5)


def daisy(dark, lit):
    return "".join(circ(12 * math.cos(t), 12 * math.sin(t), 8, dark) for t in (math.radians(72 * i - 90) for i in range(5))) + circ(0, 0, 6, lit)


def starfish(dark, lit): return path(star(0, 1, 22, .42), dark, dark, 7) + path(rays(5, 4, 14, -90), stroke=lit, w=3.5)


def shell(dark, lit):
    return (path("M-6,16C-34,-4 -18,-20 0,-20C18,-20 34,-4 6,16Z", dark) + path("M0,10V-13M-4,9L-13,-9M4,9L13,-9", stroke=lit, w=3))


def snail(dark, lit): return path("M3,2A5,5 0 0 0 -6,2A10,10 0 0 0 13,3A15,15 0 0 0 -16,0A18,18 0 0 0 6,19", stroke=dark, w=5.5)


def grate(dark, lit): return rect(-24, -18, 48, 36, dark, 5) + path("M-14,-10V10M-4.5,-10V10M5,-10V10M14.5,-10V10", stroke=INK, w=5, extra=' stroke-opacity=".5"')


def lid(dark, lit): return circ(0, 0, 18, "none", dark, 5) + path(rays(6, 4, 11), stroke=dark, w=3.5)


def crack(c, w): return path("M-24,4L-8,-2L2,6L24,-8M-8,-2L-12,-14M2,6L6,17", stroke=c, w=w)


def flake(dark, lit):
    twigs = "".join(group(path("M8,-5L13,0L8,5", stroke=lit, w=4), f'transform="rotate({60 * i + 30})"') for i in range(6))
    return path(rays(6, 0, 20, 30), stroke=lit, w=4) + twigs


def glint(dark, lit): return path("M-22,12L2,-14M-10,16L6,-1M10,14L22,1", stroke=lit, w=5)


MARKS = dict(timber=(lambda dark, lit: burnt(star(0, 1, 20), dark, lit), lambda dark, lit: burnt(heart(0, 0, 17), dark, lit), daisy),
             sandcastle=(starfish, shell, snail),
             ironclad=(grate, lid, lambda dark, lit: crack(dark, 4)),
             snowcap=(flake, glint, lambda dark, lit: crack(lit, 3.5)))
MATERIALS = dict(timber=timber, sandcastle=sandcastle, ironclad=ironclad, snowcap=snowcap)
