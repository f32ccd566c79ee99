"""The land around: grass, snow, dunes or rock over walls amid walls, where nothing can be built. It never touches the floor.
Joins like every other area; each chapter's has an edge of its own."""
from tile_kit import *

IN = 12                                            # how far its edge lies within the outermost cells


def land(p, mask):
    return LANDS[p["walls"]](p, mask)


def edge(mask):
    """Points along the open sides, away from their ends, with the angle that leads outwards."""
    o = lambda bit: not mask & bit
    out = []
    for k in range(16, T, 32):
        clear = lambda a, b: (k >= IN + 14 or not o(a)) and (k <= T - IN - 14 or not o(b))
        if o(U) and clear(L, R): out.append((k, IN, -90))
        if o(D) and clear(L, R): out.append((k, T - IN, 90))
        if o(L) and clear(U, D): out.append((IN, k, 180))
        if o(R) and clear(U, D): out.append((T - IN, k, 0))
    return out


def shape(mask, r=24, bend=.552, by=0):
    k = IN + by
    return outline(mask, k, k, k, k, max(6, r - by), k, bend=bend)


def raised(body, ink, c, w=4):
    """a form made of several: shadow, one outline round all, one colour"""
    return (group(body, f'transform="translate(5,8)" fill="{INK}" stroke="{INK}" stroke-width="{w}" opacity=".22"')
            + group(body, f'fill="{ink}" stroke="{ink}" stroke-width="{2 * w}" stroke-linejoin="round"') + group(body, f'fill="{c}"'))


def bare(d): return f'<path d="{d}"/>'


def grass(p, mask):
    """tufts stand over the edge"""
    body = bare(shape(mask))
    for x, y, a in edge(mask):
        body += f'<path d="M-2,-16L7,-12L4,-6L12,-1L4,5L8,13L-2,16Z" transform="translate({x},{y}) rotate({a})"/>'
    return raised(body, "#3E7239", "#69A956") + marks("#5C9A4B", "#7DBB67")


def marks(dark, lit):
    return "".join(path(f"M{x},{y}q{n / 2},-5 {n},0", stroke=c, w=3) for x, y, n, c in ((38, 44, 12, dark), (76, 60, 11, lit), (50, 88, 12, lit), (88, 96, 10, dark)))


def dunes(p, mask):
    """blown sand with soft edges and ripples"""
    b = raised(bare(shape(mask, 44)), "#A9793C", "#F0D494") + path(shape(mask, 44, by=8), "#DDB972")
    for y in (40, 72, 104): b += path(f"M24,{y}q20,-10 40,0t40,0", stroke="#CBA25A", w=3.5)
    return b


def rock(p, mask):
    """a crust, broken off along the walls"""
    body = bare(shape(mask, 30, 0))
    for x, y, a in edge(mask):
        h = 8 if (x + y) // 32 % 2 else 5
        body += f'<path d="M-1,-15L{h},-7L{h - 2},6L-1,14Z" transform="translate({x},{y}) rotate({a})"/>'
    return raised(body, "#2F2238", "#574463") + marks("#4A3855", "#6B5677")


def snow(p, mask):
    """heaped up in lumps"""
    body = bare(shape(mask, 30))
    for x, y, a in edge(mask): body += f'<ellipse rx="9" ry="17" transform="translate({x},{y}) rotate({a})"/>'
    return raised(body, "#6F86B4", "#F7FAFF") + path(shape(mask, 26, by=8), "#DCE7F6") + marks("#C3D3EC", "#F4F8FF")


LANDS = dict(timber=grass, sandcastle=dunes, ironclad=rock, snowcap=snow)
