"""Small things for the floor, which a map places by name. Each chapter has its own in the place of the meadow's toys."""
from tile_kit import *
from pieces import BRASS, BRASS_D, CREAM, IRON, IRON_D, IRON_L, RED, RED_D, WOOD, WOOD_D, WOOD_M, deco, drop

GOLD, GEM, GEM_D, TEAL = "#F9CC4B", "#5AB0FF", "#2A6AC9", "#45DCCB"


def lying(body, turn, shape):
    """a thing that lies on the floor, with the shadow of its outline"""
    return group(path(shape, INK, extra=' fill-opacity=".25" transform="translate(4,8)"') + body, f'transform="rotate({turn} 64 64)"')


# ---------------------------------------------------------------- snow hills
def bauble(p):
    return (drop(70, 78, 28, 24) + rect(55, 24, 18, 16, GOLD, 4, INK, 4) + circ(64, 66, 29, RED, INK, 5) + path("M90,74A27,27 0 0 1 48,89C68,93 82,88 90,74Z", RED_D)
            + path("M36,62Q64,76 92,62M38,72Q64,86 90,72", stroke=CREAM, w=5) + path("M44,56A22,22 0 0 1 56,44", stroke="#FFB3BE", w=6))


def sugar_cane(p):
    d = "M58,112V46C58,26 90,26 90,46V54"
    stroke = lambda c, w, more="": path(d, stroke=c, w=w, extra=more)
    return group(path(d, stroke=INK, w=24, extra=' stroke-opacity=".25" transform="translate(8,4)"') + stroke(INK, 24) + stroke(CREAM, 15)
                 + stroke(RED, 15, ' stroke-dasharray="10 13" style="stroke-linecap:butt"'), 'transform="rotate(52 64 64)"')


def mitten(p):
    d = "M40,100V58C40,26 84,22 86,54L88,62C94,52 108,58 102,72L88,94V100Z"
    return lying(path(d, TEAL, INK, 5) + path("M80,40C84,60 82,80 78,99H88V94L102,72C106,60 98,56 92,62L88,68Q86,48 80,40Z", "#1C7F8F", extra=' fill-opacity=".6"')
                 + path("M52,54L60,46L68,54L76,46", stroke=CREAM, w=5) + rect(34, 92, 60, 18, CREAM, 8, INK, 5), -24, d)


def holly(p):
    leaf = "M64,70L52,62L50,50L40,46L42,34L30,28L22,14L38,18L48,14L54,24L66,26L66,40L76,50Z"
    b = ""
    for a in (-30, 74): b += group(path(leaf, "#4F9A5B", INK, 5) + path("M62,64L34,26", stroke="#2F6E42", w=4), f'transform="rotate({a} 64 70) translate(0,6)"')
    return group(b, 'transform="translate(0,10)"') + "".join(circ(x, y, 9, RED, INK, 4) + circ(x - 3, y - 3, 2.5, "#FFB3BE") for x, y in ((56, 82), (74, 80), (65, 95)))


def bobble_hat(p):
    d = "M26,88C26,40 102,40 102,88Z"
    return (drop(70, 104, 46, 10) + path(d, GEM, INK, 5) + path("M84,56C92,64 98,74 99,87H80C86,78 88,66 84,56Z", GEM_D) + path("M34,74L44,64L54,74L64,64L74,74L84,64L92,72", stroke=CREAM, w=5)
            + rect(20, 84, 88, 20, CREAM, 9, INK, 5) + path("M36,90V98M50,90V98M64,90V98M78,90V98M92,90V98", stroke="#C3D3EC", w=4) + circ(64, 42, 14, CREAM, INK, 5) + path("M70,52A11,11 0 0 0 75,40", stroke="#C3D3EC", w=4))


# ---------------------------------------------------------------- desert
def cactus(p):
    """what grows in the desert; a toy, hence the pins"""
    d = "M51,110V78H41C24,78 20,66 20,48C20,35 39,35 39,48V59H51V30C51,9 79,9 79,30V68H88V44C88,31 107,31 107,44C107,68 103,87 86,87H79V110Q65,117 51,110Z"
    b = drop(70, 111, 38, 11) + path(d, p["tree"], INK, 5)
    b += path("M70,18Q76,20 76,30V71H90Q104,70 104,46Q104,84 86,84H76V109Q70,112 66,112Z", "#5F7D33") + path("M57,32V60M26,48V60", stroke=p["tree_tip"], w=4.5)
    b += path("M65,40V50M65,62V72M65,84V94", stroke="#5F7D33", w=3.5)
    for x, y, c in ((65, 12, RED), (29, 38, GOLD), (97, 34, GEM)): b += circ(x, y, 6, c, INK, 3.5)
    return b


def sea_shell(p):
    d = "M54,96C20,78 20,34 64,32C108,34 108,78 74,96Z"
    return (path(d, INK, extra=' fill-opacity=".25" transform="translate(6,8)"') + path(d, "#F7B9A4", INK, 5) + path("M92,46C104,66 96,84 74,94L84,70Z", "#D98878", extra=' fill-opacity=".8"')
            + path("M64,90V42M58,90L42,48M70,90L86,48M54,90L30,62M74,90L98,62", stroke="#C9705F", w=4) + rect(52, 88, 24, 14, "#F7B9A4", 5, INK, 5))


def spade(p):
    d = "M46,78H82V98Q82,118 64,124Q46,118 46,98Z"
    return lying(rect(58, 26, 12, 54, WOOD, 3, INK, 5) + rect(46, 14, 36, 14, RED, 7, INK, 5) + path(d, GOLD, INK, 5) + path("M72,80H80V98Q80,114 66,121Q74,108 72,80Z", "#C88A1C")
                 + line(54, 86, 54, 100, "#FFF0B8", 4), 48, d + "M58,26H70V80H58Z")


def sea_star(p):
    d = star(64, 66, 36, .46)
    return (path(d, INK, INK, 10, ' opacity=".25" transform="translate(6,8)"') + path(d, INK, INK, 18) + path(d, "#FF9A3C", "#FF9A3C", 9)
            + "".join(circ(64 + r * math.cos(t), 66 + r * math.sin(t), 4.2 - r / 14, "#FFD9A0") for t in (math.radians(72 * i - 90) for i in range(5)) for r in (8, 17, 27)))


def palm_leaf(p):
    d = "M64,10C74,18 80,28 80,34L92,36L86,50L98,56L88,68L98,78L84,84L88,98L70,96L64,104L58,96L40,98L44,84L30,78L40,68L30,56L42,50L36,36L48,34C48,28 54,18 64,10Z"
    return lying(path(d, "#8DBB4E", INK, 5) + path("M66,16C74,22 77,30 77,37L87,39L82,51L92,57L83,68L92,77L80,82L84,94L69,92L66,96Z", "#6C9A38")
                 + path("M64,24V122", stroke=INK, w=5) + path("M64,50L50,42M64,50L78,42M64,70L46,64M64,70L82,64M64,88L50,86M64,88L78,86", stroke="#4F7328", w=3), 42, d)


def straw_hat(p):
    return (drop(70, 74, 50, 42) + circ(64, 64, 47, "#F0CF7E", INK, 5, ry=42) + path("M109,70A45,40 0 0 1 32,92C70,100 98,94 109,70Z", "#CFA24C") + circ(64, 62, 38, "none", "#DDB560", 3, ry=33)
            + circ(64, 60, 27, RED, INK, 5, ry=24) + circ(64, 56, 23, "#F0CF7E", INK, 4, ry=19) + path("M50,52A16,12 0 0 1 62,44", stroke="#FFF0B8", w=5))


# ---------------------------------------------------------------- forge
def cinder(p):
    """a burnt tree; it still glows inside"""
    d = "M50,110C56,92 54,78 52,68C42,60 28,58 20,42C34,48 44,48 52,50C52,36 46,26 40,14C54,22 62,32 66,46C72,34 84,26 94,22C88,34 80,46 78,58C88,56 98,52 108,42C104,60 92,68 78,74C76,88 78,98 84,110Q66,117 50,110Z"
    return (drop(70, 111, 36, 11) + path(d, p["tree"], INK, 5) + path("M66,50C74,58 72,80 72,112Q80,112 80,109C75,98 73,88 75,72C88,67 98,60 104,50C94,58 84,60 75,62Z", "#54263A")
            + path("M60,100C63,90 60,80 62,68L68,60C68,74 66,88 69,102Z", p["tree_tip"]) + path("M63,96C65,88 63,82 65,74", stroke="#FFE08A", w=3))


def forked_cinder(p):
    """its bough has broken off; the stump of it glows"""
    d = "M46,110C54,96 52,84 50,74C44,70 36,70 28,64L32,54C42,56 48,56 53,58C56,42 66,34 66,12C78,24 80,40 77,54C88,50 96,42 104,28C110,48 102,64 80,74C80,90 82,100 90,110Q68,117 46,110Z"
    return (drop(70, 111, 38, 11) + path(d, p["tree"], INK, 5) + path("M70,26C76,38 74,50 70,60C72,76 72,96 76,112Q84,112 85,109C77,98 76,86 76,71C92,64 102,54 102,42C96,52 86,58 73,60C78,48 78,36 70,26Z", "#54263A")
            + path("M60,102C62,88 58,78 62,66L67,56C68,74 66,90 69,103Z", p["tree_tip"]) + path("M63,98C64,86 62,78 64,70", stroke="#FFE08A", w=3) + circ(32, 60, 4, p["tree_tip"], INK, 3))


def young(p):
    """smaller than the others"""
    return group(decoration(p, "tree"), 'transform="translate(58 112) scale(.76) translate(-64 -112)"')


def second_tree(p):
    return forked_cinder(p) if p["dress"] == "ember" else young(p)


def third_tree(p):
    """two small ones"""
    one = lambda x, y, size, kind: group(decoration(p, kind), f'transform="translate({x} {y}) scale({size}) translate(-64 -112)"')
    return one(84, 98, .58, "tree") + one(44, 112, .68, "tree_2")


def nut(p):
    d = "M64,26L98,45V83L64,102L30,83V45Z"
    return (path(d, INK, extra=' fill-opacity=".25" transform="translate(6,9)"') + path(d, IRON, INK, 5) + path("M95,47V81L64,99V82L80,73V55Z", IRON_D, extra=' fill-opacity=".7"')
            + path("M36,62V48L58,35", stroke=IRON_L, w=5) + circ(64, 64, 17, p["felt_dark"], INK, 5) + path("M52,70A14,14 0 0 0 74,73", stroke=IRON_L, w=3))


def spanner(p):
    d = "M54,44V92C40,98 40,118 52,122V108H76V122C88,118 88,98 74,92V44C88,38 88,14 74,8V24H54V8C40,14 40,38 54,44Z"
    return lying(path(d, IRON, INK, 5) + path("M68,46V92C80,98 82,108 78,118V106L68,104ZM68,42C78,38 82,26 78,14V26L68,28Z", IRON_D, extra=' fill-opacity=".7"') + line(60, 52, 60, 84, IRON_L, 4), 42, d)


def horseshoe(p):
    d = "M36,102C16,60 30,24 64,24C98,24 112,60 92,102L74,98C90,64 82,44 64,44C46,44 38,64 54,98Z"
    return (path(d, INK, extra=' fill-opacity=".25" transform="translate(6,8)"') + path(d, "#C98A5A", INK, 5) + path("M86,38C104,54 102,80 90,100L80,98C92,72 92,54 86,38Z", "#8C5436")
            + path("M33,66C34,48 44,36 58,33", stroke="#EBB98C", w=4) + "".join(circ(x, y, 3.6, INK) for x, y in ((34, 74), (41, 48), (64, 34), (87, 48), (94, 74))))


def chain(p):
    b = ""
    for x, y, a in ((36, 40, 40), (64, 66, 50), (94, 90, 30)):
        ring = f'<rect x="{x - 21}" y="{y - 12}" width="42" height="24" rx="12" fill="none" transform="rotate({a} {x} {y})" '
        b += ring + f'stroke="{INK}" stroke-width="17"/>' + ring + f'stroke="{IRON}" stroke-width="8"/>' + ring + f'stroke="{IRON_L}" stroke-width="2.5" stroke-dasharray="22 80"/>'
    return b


def bellows(p):
    d = "M64,14C96,26 104,66 72,92H56C24,66 32,26 64,14Z"
    return lying(path("M57,90H71L68,120H60Z", BRASS, INK, 5) + path(d, WOOD_M, INK, 5) + path("M74,20C98,34 98,68 72,90H64C88,64 88,38 74,20Z", WOOD_D, extra=' fill-opacity=".6"')
                 + path("M46,40C48,32 54,26 60,23", stroke=WOOD, w=5) + circ(64, 54, 13, BRASS, INK, 4) + circ(64, 54, 5, INK) + rect(52, 84, 24, 11, BRASS_D, 4, INK, 4), 36, d)


OWN = {"crystal": dict(marble=bauble, pencil=sugar_cane, button=mitten, leaf=holly, cushion=bobble_hat),
       "pebble": dict(tree=cactus, marble=sea_shell, pencil=spade, button=sea_star, leaf=palm_leaf, cushion=straw_hat),
       "ember": dict(tree=cinder, marble=nut, pencil=spanner, button=horseshoe, leaf=chain, cushion=bellows)}


TREES = {"tree_2": second_tree, "tree_3": third_tree}       # stand among many of the first kind


def decoration(p, kind):
    if kind in TREES: return TREES[kind](p)
    own = OWN.get(p["dress"], {}).get(kind)
    return own(p) if own else deco(p, kind)
