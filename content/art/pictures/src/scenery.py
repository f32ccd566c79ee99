"""What stands round the battle board: small things of the chapters' pictures, and a landmark of each. They lie farther back than
traps and enemies, so their outlines are softer and their colours lean towards the ground. Drawn for cells of 128 units."""
from props import *

CELL = 128
snowy = lambda: pine('#4F8F8B', SNOW)


def pool():
    """Lava that has come through a crack."""
    d = curve((-50, -6), (-30, -22), (0, -18), (30, -26), (52, -10), (30, 4), (-6, 0), (-34, 6))
    return glow(0, -10, 64, LAVA, .45, 34) + f(d, LAVA) + s(d, '#7A3B36', 8) + s('M-28 -10q10 -5 20 0M8 -12q10 -5 22 -1', GOLD, 5)


def group(*items):
    """One cell's worth of things that stand close together."""
    return lambda: crowd(*items)


def pyramids():
    return at(76, -70, .84, pyramid('#D99A62')) + at(-34, -8, 1.24, pyramid()) + at(104, 2, .84, palm()) + at(-150, 4, .7, cactus()) + at(66, 8, .74, pot())


def volcano_():
    return drop(6, 2, 180, 16) + at(0, 0, .66, glow(-10, -290, 150, GOLD, .5), volcano('#84506A')) + at(-140, 4, .62, crag()) + at(146, 6, .74, crag(seed=3))


def castle():
    return at(0, 0, .96, blockcastle()) + at(-158, 6, .7, pine()) + at(164, 4, .62, ball())


def globe():
    return at(0, 0, 1.1, snowglobe()) + at(-150, 6, .74, pine('#4F8F8B', SNOW)) + at(152, 4, .62, pine('#4F8F8B', SNOW)) + at(124, 12, .5, cane())


# A chapter's ground, its landmark, and what stands in single cells: twice what grows or lies there, then what is rarer.
SCENERY = {
    'c1': ('#69A956', castle, group((pine, (-24, -10, .7), (24, -16, .56)), (ball, (6, 6, .6))), group((bush, (-16, 0, .7), (24, 6, .5)), (lambda: flower(), (-34, 10, 1), (6, 14, .9))),
           group((ball, (14, -8, .7)), (bush, (-20, 4, .55))), group((sheep, (-14, -22, .6), (20, 4, .68, -1))), group((lambda: mill(0, 0), (4, 0, .42)))),
    'c2': ('#DCE7F6', globe, group((snowy, (-24, -10, .7), (22, -16, .55), (8, 8, .62))), group((snowy, (0, 2, .74))),
           group((cane, (18, 4, .62)), (snowy, (-18, 0, .58))), group((chalet, (0, 2, .74))), group((snowglobe, (-4, 4, .32)))),
    'c3': ('#DDB972', pyramids, group((cactus, (-16, -4, .74), (28, 6, .46))), group((lambda: stone('#D39A66'), (-14, 0, .66), (24, 8, .44))),
           group((palm, (-24, 0, .64), (10, 6, .5))), group((tent, (-6, 0, .56)), (pot, (36, 8, .5))), group((pyramid, (0, 2, .46)))),
    'c4': ('#574463', volcano_, group((crag, (-16, -2, .72)), (lambda: crag(90, 74, seed=3), (26, 6, .5))), group((lambda: crag(90, 74, seed=3), (0, 2, .66))),
           group((pool, (0, -10, .9))), group((lambda: chimney(96), (-16, -4, .66), (24, 6, .46))), group((lambda: volcano('#84506A'), (0, 4, .2)))),
}


def receding(body, ground):
    """Ink and colours a little nearer to the ground's."""
    return re.sub('#[0-9A-Fa-f]{6}', lambda c: mix(c[0], ground, .3 if c[0] == INK else .14), body)


def draw_all():
    for chapter, (ground, landmark, *things) in SCENERY.items():
        save(f'scenery/{chapter}/landmark', 3 * CELL, 3 * CELL, receding(at(192, 352, 1, landmark()), ground))
        for i, thing in enumerate(things):
            save(f'scenery/{chapter}/thing_{i+1}', CELL, CELL, receding(at(64, 106, .92, thing()), ground))


if __name__ == '__main__':
    draw_all()
