#!/usr/bin/env python3
"""Turns the layout of a drawn page into the first draft of its template:

    tools/pages/draft.py settings > content/pages/settings/MyView.xml
    tools/pages/draft.py --list

The layouts are in content/art/interface/layout. docs/pages.md tells how a draft becomes a page.

A layout is a flat list of pictures and texts in painting order. `read` turns it into items, `nest` puts each item into
the panel, button or cell on which it lies, and the functions of WIDGETS write those that are shared widgets."""
import json
import math
import os
import re
import sys

ROOT = os.path.dirname(os.path.dirname(os.path.dirname(os.path.abspath(__file__))))
ART = os.path.join(ROOT, 'content/art/interface')
COLOURS = {colour: name for name, colour in json.load(open(os.path.join(ROOT, 'content/pages/names.json'))).items()}
PHONE = (0, 0, 1080, 2340)
SCREEN = (0, 0, 1920, 1080)  # the editors' window
BUTTONS = {'button_primary': 'ButtonPrimary', 'button_secondary': 'ButtonSecondary', 'button_free': 'ButtonFree',
           'button_danger': 'ButtonDanger', 'button_disabled': 'ButtonPrimary'}
# Pieces that lie on others and never hold anything.
BARE = r'glow|choice|cover|veil|rays_.*|badge_dot|bar_fill.*|rail_fill|switch_fill|knob|check|star.*|close|spot|sun|tooltip_tail|tail_up|picture_frame|page|target|drag_line|hand|dial_fill'
# Marks, which may reach over the edge of the piece that they belong to.
MARKS = r'badge.*|level_tag|claim|close|round|check|ribbon.*|seal|tag_.*'


class Item:
    def __init__(self, node):
        self.node = node
        self.kind = next(k for k in ('piece', 'icon', 'picture', 'text', 'touch', 'shade', 'disc', 'line', 'ring') if k in node)
        self.value = node[self.kind]
        self.box = tuple(node['box'])
        self.touch = None  # what a tap on it does
        self.children = []
        self.wraps = False

    def sprite(self):
        return {'piece': 'interface/kit/', 'icon': 'interface/icons/', 'picture': ''}[self.kind] + re.sub(r'\.svg$', '', self.value)

    def is_piece(self, pattern):
        return self.kind == 'piece' and re.fullmatch(pattern, self.value)

    def is_picture(self):
        return self.kind in ('icon', 'picture') or bool(self.is_piece('check|star.*|close'))

    def texts(self):
        return [c for c in self.children if c.kind == 'text']

    def pictures(self):
        return [c for c in self.children if c.is_picture()]


# ---------------------------------------------------------------- boxes
def middle(box):
    return box[0] + box[2] / 2, box[1] + box[3] / 2


def shared(a, b):
    """Gives the size of the area that both boxes cover."""
    w = min(a[0] + a[2], b[0] + b[2]) - max(a[0], b[0])
    h = min(a[1] + a[3], b[1] + b[3]) - max(a[1], b[1])
    return w * h if w > 0 and h > 0 else 0


def area(box):
    return max(1, box[2] * box[3])


def around(boxes):
    x, y = min(b[0] for b in boxes), min(b[1] for b in boxes)
    return x, y, max(b[0] + b[2] for b in boxes) - x, max(b[1] + b[3] for b in boxes) - y


def turned(box, degrees, x, y):
    """Moves the box so that its middle is right after a turn about x, y. The object itself turns about its middle."""
    angle, (mx, my) = math.radians(degrees), middle(box)
    dx = (mx - x) * math.cos(angle) - (my - y) * math.sin(angle) + x - mx
    dy = (mx - x) * math.sin(angle) + (my - y) * math.cos(angle) + y - my
    return round(box[0] + dx), round(box[1] + dy), box[2], box[3]


def has_inside(outer, inner, least=.6, edge=0):
    x, y = middle(inner)
    is_in = -edge <= x - outer[0] <= outer[2] + edge and -edge <= y - outer[1] <= outer[3] + edge
    return is_in and area(inner) <= area(outer) * 1.02 and shared(outer, inner) >= least * area(inner)


# ---------------------------------------------------------------- from the flat list to a tree
def read(page):
    nodes = [n for n in json.load(open(f'{ART}/layout/{page}.json')) if 'under' not in n]
    # The battlefield behind a battle's page is left out, because the game draws it.
    if 'tiles/examples' in nodes[0].get('picture', ''):
        while re.match('tiles|traps|figures|objects', nodes[0].get('picture', '')):
            nodes.pop(0)
    items = join_lines([Item(n) for n in nodes if n.get('text') != ''])
    return bind_touches(items)


def join_lines(items):
    """Joins the lines of a wrapped text to one text."""
    joined = []
    for item in items:
        last = joined[-1] if joined else None
        if last and last.kind == item.kind == 'text' and continues(last, item):
            last.value += ' ' + item.value
            last.box = around([last.box, item.box])
            last.last_line, last.wraps = item.box, True
        else:
            item.last_line = item.box
            joined.append(item)
    return joined


def continues(text, line):
    alike = all(text.node.get(k) == line.node.get(k) for k in ('size', 'colour', 'align', 'edge'))
    step = line.box[1] - text.last_line[1]
    place = {'start': 0, 'middle': .5, 'end': 1}[line.node['align']]
    ends = [b[0] + b[2] * place for b in (text.last_line, line.box)]
    return alike and 1.1 * line.node['size'] < step < 1.45 * line.node['size'] and abs(ends[0] - ends[1]) < 3 and len(text.value) > 12


def bind_touches(items):
    """Gives each touch area to the piece that it covers. Without such a piece the area holds the items inside it."""
    bound = []
    waiting = []
    for item in items:
        if item.kind != 'touch':
            bound.append(item)
            continue
        owner = next((i for i in reversed(bound) if i.kind == 'piece' and not i.touch and covers(item.box, i.box)), None)
        if owner:
            owner.touch = item.value
        else:
            waiting.append((item, len(bound)))
    for touch, painted in reversed(waiting):
        touch.touch = touch.value
        inside = [k for k in range(painted) if has_inside(touch.box, bound[k].box, .5)]
        first = painted
        while first - 1 in inside:
            first -= 1
        bound.insert(first, touch)
    return bound


def covers(touch, piece):
    (x, y), (x2, y2) = middle(touch), middle(piece)
    return abs(x - x2) < 26 and abs(y - y2) < 26 and .25 < area(touch) / area(piece) < 2.2


def can_hold(item):
    return item.kind == 'touch' or item.kind == 'window' or (item.kind == 'piece' and not re.fullmatch(BARE, item.value))


def nest(items):
    roots = []
    windows = {}
    for item in items:
        cut = tuple(item.node.get('window', ())[:4])
        if not cut:
            place(item, roots)
            continue
        if cut not in windows:
            windows[cut] = Item({'touch': '', 'box': cut})
            windows[cut].kind = 'window'
            place(windows[cut], roots)
        place(item, windows[cut].children)
    return roots


def lies_on(item, other):
    """Is true when the item lies on the other one, or on something that reaches over its edge."""
    if not can_hold(other):
        return False
    is_mark = item.is_piece(MARKS)
    return has_inside(other.box, item.box, .15 if is_mark else .5, 40 if is_mark else 0) or any(lies_on(item, c) for c in other.children)


def place(item, siblings):
    """Puts the item into the last one on which it lies, unless something painted in between overlaps it."""
    for other in reversed(siblings):
        if lies_on(item, other):
            return place(item, other.children)
        if shared(other.box, item.box) > 4:
            break
    siblings.append(item)


# ---------------------------------------------------------------- XML
def number(value):
    return f'{value:.2f}'.rstrip('0').rstrip('.') if value % 1 else str(int(value))


def quoted(text):
    return str(text).replace('&', '&amp;').replace('"', '&quot;').replace('<', '&lt;')


def element(tag, attributes, *content):
    """Writes an XML element as a list of lines. Each part of its content is such a list and may be empty."""
    start = f'<{tag}' + ''.join(f' {k}="{quoted(v)}"' for k, v in attributes.items() if v is not None)
    lines = [line for part in content for line in part]
    if not lines:
        return [start + '/>']
    if len(lines) == 1 and len(start) + len(lines[0]) < 100:
        return [f'{start}>{lines[0]}</{tag}>']
    return [start + '>'] + ['    ' + line for line in lines] + [f'</{tag}>']


def slug(text):
    words = [w for w in re.findall(r'[a-z0-9]+', str(text).lower()) if not w.isdigit()]
    return '_'.join(words[:3])


def name_of_picture(item):
    """Names a picture after the last part of its path that isn't a number."""
    return next((slug(part) for part in reversed(str(item.value).replace('.svg', '').split('/')) if slug(part)), 'picture')


def colour(value, opacity=1):
    if opacity < 1:
        return f'{value}{round(opacity * 255):02X}'
    return '$' + COLOURS[value] if value in COLOURS else value


def place_of(box, parent, stretches=False):
    """Gives the place in the parent, and the edge of the parent that it follows on a longer or shorter screen."""
    x, y, w, h = box[0] - parent[0], box[1] - parent[1], box[2], box[3]
    attributes = {}
    if stretches:
        share = (y + h / 2) / parent[3]
        attributes['anchor'] = 'tall' if h > parent[3] * .6 else 'top' if share < .34 else 'bottom' if share > .66 else None
    attributes['box'] = ', '.join(number(v) for v in (x, y, w, h))
    return attributes


def widget(template, item, parent, *content, name=None, stretches=False, box=None):
    border = item.node.get('border')
    thin = element('Image', {'borderScale': number(border)}) if border else []
    return element('include', {'template': template, 'name': name, **place_of(box or item.box, parent, stretches)}, thin, *content)


def change(node, *content, **attributes):
    return element('change', {'node': node, **attributes}, *content)


def text_fields(item, size=None, align='middle', edge=None, ink=None):
    """Gives the fields of a text that differ from those of the widget."""
    node = item.node
    return {'text': item.value, 'size': None if node['size'] == size else number(node['size']),
            'color': None if ink == colour(node['colour']) else colour(node['colour']),
            'edge': None if edge == node.get('edge') else colour(node['edge']) if node.get('edge') else '#00000000',
            'align': None if node['align'] == align else node['align'], 'wraps': 'true' if item.wraps else None}


def button_text(item, size):
    return element('Text', text_fields(item, size, item.node['align'], '#2A1E2F', '$white'))


# ---------------------------------------------------------------- shared widgets
# Each gets an item and its parent's box; it returns lines, or None when the item isn't what it looked like.
def write_button(item, parent, stretches):
    marks = [c for c in item.children if c.is_piece('badge.*|level_tag')]
    rows = rows_of([c for c in item.children if c not in marks])
    name = 'btn_' + (slug(item.touch) or 'go')
    disabled = element('Button', {'isInteractable': 'false'}) if item.value == 'button_disabled' else []
    simple = all(len([i for i in row if i.kind == 'text']) <= 1 and len([i for i in row if i.is_picture()]) <= 1 for row in rows)
    simple = simple and all(i.kind == 'text' or i.is_picture() for row in rows for i in row)
    border = item.node.get('border')
    if border:  # the face of a small button
        disabled += change('face', inset=', '.join(number(round(v * border)) for v in (22, 0, 22, 26)))
    if not 1 <= len(rows) <= 2 or not simple:
        return widget(BUTTONS[item.value], item, parent, disabled, write_all(item.children, item.box), name=name, stretches=stretches)
    rows.sort(key=lambda row: -max([i.node.get('size', 0) for i in row]))
    content = write_row(rows[0], 'label', 52, 64)
    face = middle((item.box[0], item.box[1], item.box[2], item.box[3] - 26))[1]
    if len(rows) > 1:
        up = face - middle(around([i.box for i in rows[0]]))[1]
        down = middle(around([i.box for i in rows[1]]))[1]
        content = change('content', position=f'0, {number(up)}') + content
        content += change('price', write_row(rows[1], 'amount', 42, 50), active='true',
                          position=f'0, {number(item.box[1] + item.box[3] - 26 - down)}')
    return widget(BUTTONS[item.value], item, parent, disabled, content, write_all(marks, item.box), name=name, stretches=stretches)


def rows_of(items):
    rows = []
    for item in sorted(items, key=lambda i: middle(i.box)[1]):
        if rows and abs(middle(item.box)[1] - middle(rows[-1][0].box)[1]) < 16:
            rows[-1].append(item)
        else:
            rows.append([item])
    return rows


def write_row(row, label, size, icon_size):
    """Writes the icon and the label of a button, or of the price on it."""
    lines = []
    text = next((i for i in row if i.kind == 'text'), None)
    icon = next((i for i in row if i.kind != 'text'), None)
    if icon:
        is_other = abs(icon.box[2] - icon_size) > 3
        lines += change('icon', element('Image', {'sprite': icon.sprite()}), active='true' if label == 'label' else None,
                        size=f'{number(icon.box[2])}, {number(icon.box[3])}' if is_other else None)
    elif label == 'amount':
        lines += change('icon', active='false')
    if text:
        lines += change(label, button_text(text, size))
    elif label == 'label':
        lines += change('label', active='false')
    return lines


def write_round(item, parent, stretches):
    pictures = item.pictures()
    if not pictures:
        return None
    icon, rest = pictures[0], [c for c in item.children if c is not pictures[0]]
    name = 'btn_' + (slug(item.touch) or slug(icon.value))
    size = None if abs(icon.box[2] - 70) < 3 else f'{number(icon.box[2])}, {number(icon.box[3])}'
    if icon.value == 'close':
        return widget('CloseButton', item, parent, write_all(rest, item.box), name=name, stretches=stretches)
    return widget('IconButton', item, parent, change('icon', element('Image', {'sprite': icon.sprite()}), size=size),
                  write_all(rest, item.box), name=name, stretches=stretches)


def write_labelled(template, size, name=None):
    def write(item, parent, stretches):
        texts = item.texts()
        if len(texts) != 1:
            return None
        sprite = element('Image', {'sprite': item.sprite()}) if item.value not in ('ribbon', 'badge', 'level_tag') else []
        return widget(template, item, parent, sprite, change('label', button_text(texts[0], size)),
                      write_all([c for c in item.children if c not in texts], item.box), name=name, stretches=stretches)
    return write


def write_cell(item, parent, stretches):
    icon = next((c for c in item.pictures() if area(c.box) > area(item.box) * .2), None)
    if not icon:
        return None
    x, y, w, h = item.box
    amount = next((t for t in item.texts() if t.node['align'] == 'end'), None)
    veil = next((c for c in item.children if c.is_piece('veil')), None)
    mark = next((c for c in item.children if c is not icon and c.value in ('check', 'lock')), None) if veil else None
    usual = (x + w * .195, y + h * .139, w * .61, h * .582)
    fitted = min(usual[2] / icon.box[2], usual[3] / icon.box[3])  # the factor by which it would have to grow
    is_usual = all(abs(a - b) < 8 for a, b in zip(middle(usual), middle(icon.box))) and .94 < fitted < 1.06
    content = element('Image', {'sprite': item.sprite()}) if item.value != 'cell_blue' else []
    content += element('Button', {}) if item.touch else []
    place_ = {} if is_usual else place_of(icon.box, item.box)
    content += change('icon', element('Image', {'sprite': icon.sprite()}), **place_)
    if amount:
        content += change('amount', element('Text', text_fields(amount, 36, 'end', '#2A1E2F', '$white')))
    if veil:
        sprite = element('Image', {'sprite': mark.sprite()}) if mark and mark.value != 'check' else []
        content += change('veil', change('mark', sprite) if sprite else [], active='true')
    dot = next((c for c in item.children if c.is_piece('badge_dot')), None)
    content += change('badge', active='true') if dot else []
    rest = [c for c in item.children if c not in (icon, amount, veil, mark, dot)]
    return widget('RewardCell', item, parent, content, write_all(rest, item.box), name=slug(item.touch) or None, stretches=stretches)


def write_bar(item, parent, stretches):
    fill = next((c for c in item.children if c.is_piece('bar_fill.*')), None)
    texts = item.texts()
    value = (fill.box[2] / (item.box[2] - 16)) if fill else 0
    content = element('Slider', {'value': f'{value:.2f}'})
    if fill and fill.value != 'bar_fill':
        content += change('fill', element('Image', {'sprite': fill.sprite()}))
    if texts:
        content += change('label', button_text(texts[0], 28))
    rest = [c for c in item.children if c is not fill and c not in texts[:1]]
    return widget('ProgressBar', item, parent, content, write_all(rest, item.box), name='bar', stretches=stretches)


def write_pill(item, parent, stretches):
    texts, pictures = item.texts(), item.pictures()
    if len(texts) != 1 or not pictures:
        return None
    icon, plus = pictures[0], next((p for p in pictures if p.value == 'plus'), None)
    if icon.value == 'clock':
        return widget('TimeLeft', item, parent, change('amount', element('Text', text_fields(texts[0], 38, 'start', None, '$white'))), stretches=stretches)
    x, y = middle(icon.box)
    place_ = f'{number(x - item.box[0])}, {number(item.box[1] + item.box[3] / 2 - y)}'
    content = change('icon', element('Image', {'sprite': icon.sprite()}), position=place_ if place_ != '14, 1' else None,
                     size=f'{number(icon.box[2])}, {number(icon.box[3])}' if abs(icon.box[2] - 88) > 3 else None)
    middle_of_text, width = middle(texts[0].box)[0] - item.box[0], item.box[2]
    is_usual = plus and abs(middle_of_text - (width - 4) / 2) < 10 and texts[0].box[2] <= width - 120
    content += change('amount', element('Text', text_fields(texts[0], 42, 'middle', None, '$white')),
                      **({} if is_usual else place_of(texts[0].box, item.box)))
    content += [] if plus else change('plus', active='false')
    rest = [c for c in item.children if c not in (texts[0], icon, plus)]
    return widget('Counter', item, parent, content, write_all(rest, item.box), name=slug(icon.value), stretches=stretches)


def write_leaf(item, parent, stretches):
    texts = item.texts()
    if len(texts) != 1:
        return None
    is_on = item.value == 'leaf_on'
    x, y, w, h = item.box
    return widget('Leaf', item, parent, element('Toggle', {'isOn': 'true'}) if is_on else [],
                  change('onLabel', element('Text', {'text': texts[0].value})),
                  change('offLabel', element('Text', {'text': texts[0].value})),
                  write_all([c for c in item.children if c not in texts], item.box),
                  name='tab_' + slug(texts[0].value), stretches=stretches, box=(x, y if is_on else y + 4, w, h))


def write_switch(item, parent, stretches):
    is_on = any(c.is_piece('switch_fill') for c in item.children)
    x, y, w, h = item.box
    return widget('Switch', item, parent, element('Toggle', {'isOn': 'true'}) if is_on else [], name='toggle_' + slug(item.touch),
                  stretches=stretches, box=(x, y - 12, w, h + 24))


def write_panel(item, parent, stretches):
    sprite = element('Image', {'sprite': item.sprite()}) if item.value != 'panel' else []
    pop = element('PopIn', {}) if stretches else []
    is_tall = place_of(item.box, parent, stretches).get('anchor') == 'tall'
    return widget('Panel', item, parent, sprite, pop, write_all(item.children, item.box, is_tall), stretches=stretches)


def write_badge(item, parent, stretches):
    return widget('Badge', item, parent, name='badge', stretches=stretches)


WIDGETS = [('button_.*', write_button), ('round', write_round), ('cell_.*', write_cell), ('bar_track', write_bar), ('pill', write_pill),
           ('ribbon.*', write_labelled('Ribbon', 54)), ('badge', write_labelled('BadgeCount', 34, 'badge')), ('badge_dot', write_badge),
           ('level_tag', write_labelled('LevelTag', 32)), ('leaf_.*', write_leaf), ('switch_track', write_switch),
           ('panel.*', write_panel)]


# ---------------------------------------------------------------- everything else
def write_all(items, parent, stretches=False):
    return [line for item in items for line in write(item, parent, stretches)]


def write(item, parent, stretches=False):
    for pattern, recognise in WIDGETS:
        if item.is_piece(pattern):
            lines = recognise(item, parent, stretches)
            if lines:
                return lines
    if item.kind == 'text':
        return write_text(item, parent, stretches)
    if item.kind == 'window':
        return write_list(item, parent, stretches)
    if item.kind == 'shade' and item.box in (PHONE, SCREEN) and 'hole' not in item.node:
        shade = colour(item.value, item.node.get('opacity', 1))
        return element('include', {'template': 'Night'}, element('Image', {'color': shade}) if shade != '#1E1B2ED6' else [])
    if item.is_piece('page'):
        return element('include', {'template': 'Backdrop'}) if item.box[1] == 0 else []
    return write_plain(item, parent, stretches)


def write_text(item, parent, stretches):
    """Writes a text. Other languages need a third more room, so a single line takes the free space beside it, while a
    paragraph only gets more lines."""
    x, y, w, h = item.box
    spare = 8 if item.wraps else w * .3 if re.search('[A-Za-z]{3}', item.value) else 0
    share = {'start': 0, 'middle': .5, 'end': 1}[item.node['align']]
    left, right = max(parent[0], x - spare * share), min(parent[0] + parent[2], x + w + spare * (1 - share))
    if item.node['align'] == 'middle':
        half = max(w / 2, min(x + w / 2 - left, right - x - w / 2))
        left, right = x + w / 2 - half, x + w / 2 + half
    return element('object', {'name': 'txt_' + (slug(item.value) or 'number'), **place_of((round(left), y, round(right - left), h), parent, stretches)},
                   element('Text', text_fields(item)))


def write_list(item, parent, stretches):
    if not item.children:
        return []
    inner = around([c.box for c in item.children])
    x, y, w, h = item.box
    height = max(h, inner[1] + inner[3] - y)
    return widget('ScrollList', item, parent, change('content', write_all(item.children, (x, y, w, height)), size=f'0, {number(height)}'),
                  name='list', stretches=stretches)


def write_plain(item, parent, stretches):
    node = item.node
    x, y, w, h = item.box
    attributes = {'name': 'btn_' + slug(item.touch) if item.touch else 'img_' + name_of_picture(item)}
    if item.kind in ('shade', 'disc', 'line', 'ring'):
        attributes['name'] = item.kind
    box = item.box
    if 'turn' in node:
        box = turned(box, *node['turn'])
        attributes['rotation'] = number(-node['turn'][0])
    if 'mirror' in node or 'squeeze' in node:
        attributes['scale'] = f"{number(node.get('squeeze', -1))}, 1"
    content = []
    if item.kind == 'touch':
        content += element('TouchArea', {})
    elif item.kind in ('shade', 'disc', 'line', 'ring'):
        radius = w / 2 if item.kind in ('disc', 'ring') else node.get('radius')
        fields = {'color': colour(item.value, node.get('opacity', 1)), 'radius': number(radius) if radius else None}
        if item.kind == 'ring':
            fields['lineWidth'] = number(node['wide'])
        content += element('Shape' if radius else 'Image', fields)
    else:
        dial = {'kind': 'Filled', 'fillFrom': 'Radial', 'fillAmount': number(node['part'])} if 'part' in node else {}
        content += element('Image', {'sprite': item.sprite(), 'borderScale': number(node['border']) if 'border' in node else None,
                                     'color': colour('#FFFFFF', node['opacity']) if 'opacity' in node else None, **dial})
    if item.touch:
        content += element('Button', {})
    return element('object', {**attributes, **place_of(box, parent, stretches)}, content, write_all(item.children, item.box))


def draft(page):
    is_phone = 'editor' not in page
    size = PHONE if is_phone else SCREEN
    attributes = {'name': page, 'page': None if is_phone else f'{size[2]}, {size[3]}', 'fill': 'true'}
    return element('object', attributes, write_all(nest(read(page)), size, is_phone))


if __name__ == '__main__':
    if len(sys.argv) != 2:
        sys.exit(__doc__)
    if sys.argv[1] == '--list':
        print('\n'.join(sorted(f[:-5] for f in os.listdir(f'{ART}/layout'))))
    else:
        print('\n'.join(draft(sys.argv[1])))
