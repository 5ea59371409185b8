#!/usr/bin/env python3
"""Lays out the pages of the map: content/map/scenes/MapN.json, 200 levels each.

A page is a pile of landscapes, 20 levels high each. Where their roads, buttons, things and fields have their places is
written in the drawings themselves (content/art/scene_map_*.svg). Where a landscape comes for the second time, it has
either notes of its own or other things on the same places, so that no stretch looks like another.

Each stretch of levels has a crop field. Its bed is the first one past its last level, where the player sees it ripen;
content/map/harvest/HarvestFields.json tells of all fields, content/level/hud/LandscapesOfLevels.json which landscape lies
behind which levels.

Every ten levels or so a chest stands in place of a level's button, and a lucky wheel beside one. What would grow where a
wheel is gives way to it. No field ends with the level before either.

The buttons show which levels are hard, and content/map/releases.json ends at the last level that there is: run this
again when levels have come or changed.
"""
import functools
import itertools
import json
import math
import random
import re
from pathlib import Path

content = Path(__file__).resolve().parents[2] / "content"
art = content / "art"

levels_on_page = 200  # as in src/foundation/remote/EditorClassInitializer.h
levels_high = 20  # a landscape
height = 2320  # pixels of a landscape's drawing
repeat = 2160  # from one landscape to the next
pages = [  # landscapes from below, each twice
    ["farm", "blossom", "lake", "autumn", "winter"],
    ["coast", "farm", "lake", "blossom", "autumn"],
]

# What can stand in for each other, by landscape.
trees = {
    "farm": ["map_tree", "map_tree_apple", "map_tree", "map_birch"],
    "blossom": ["map_tree_cherry", "map_tree_almond"],
    "lake": ["map_birch", "map_willow", "map_tree"],
    "autumn": ["map_tree_maple", "map_tree_gold", "map_tree_maple_red"],
    "winter": ["map_fir_snow", "map_fir_small"],
    "coast": ["map_palm"],
}
plants = {
    "farm": ["map_bush", "map_flowers_pink", "map_flowers_white", "map_rock"],
    "blossom": ["map_bush_blossom", "map_tulips", "map_flowers_white"],
    "lake": ["map_bush", "map_flowers_white", "map_flowers_pink", "map_stones_moss"],
    "autumn": ["map_bush_autumn", "map_mushrooms", "map_leafpile"],
    "winter": ["map_bush_snow", "map_logs_snow"],
    "coast": ["map_agave", "map_shells"],
}
large = {
    "farm": ["map_barn", "map_windmill", "map_silo_barn"],
    "blossom": ["map_cottage_rose", "map_windmill", "map_arch_roses"],
    "autumn": ["map_silo_barn", "map_barn", "map_windmill", "map_tractor"],
    "winter": ["map_cottage_snow", "map_cottage_snow_2", "map_chapel_snow"],
}
small = {
    "farm": ["map_haystack", "map_scarecrow", "map_well", "map_barrow", "map_bale", "map_beehives", "map_cart"],
    "blossom": ["map_bench", "map_birdhouse", "map_barrow", "map_picnic", "map_beehives", "map_well"],
    "autumn": ["map_bale", "map_cart", "map_pumpkins", "map_apples", "map_scarecrow", "map_haystack"],
    "winter": ["map_snowman", "map_sleigh", "map_lamp_snow", "map_logs_snow"],
}
crops = (
    "carrot wheat tomato sunflower cabbage corn strawberry pumpkin grape eggplant yellow_pepper watermelon radish "
    "raspberry paprika blueberry cranberry blackberry"
).split()

# What looks otherwise on special days: always the same, or one of several things; or isn't there.
day_looks = "".join(file.read_text() for file in (content / "liveops" / "days" / "looks").glob("*.json"))
festive = {
    "SpecialDaySpriteRenderer": set(re.findall(r'"(\w+)": "', day_looks)),
    "SpecialDayRandomImage": set(re.findall(r'"(\w+)": \[\[', day_looks)),
    "SpecialDayObject": set(re.findall(r'"(map_\w+)": false', day_looks)),
}

flat = ["map_pond", "map_meadow", "map_vines"]  # they lie on the ground: all else stands before them
tiny = ["map_flowers_pink", "map_flowers_white", "map_tulips", "map_lilies", "map_shells"]  # can grow anywhere
animal_scale = 0.8
strip = 120  # pixels from the left, which the buttons beside the road cover
orders = {"map_fence": -6, "map_fence_snow": -6}  # animals, at -7, are behind it


def notes(drawing, heading):
    """The entries of one of the notes at the head of a drawing."""
    found = re.search(rf"<!-- {heading}[^:]*: (.*?) -->", (art / f"{drawing}.svg").read_text())
    return found[1].split("; ") if found else []


def notes_of(landscape, heading, is_second):
    """Those for the second time, if it has them."""
    drawing = f"scene_map_{landscape}"
    own = notes(drawing, f"{heading} the second time") if is_second else []
    return own or notes(drawing, heading)


@functools.cache
def size(sprite):
    """In pixels."""
    box = re.search(r'viewBox="0 0 ([\d.]+) ([\d.]+)"', (art / f"{sprite}.svg").read_text())
    return float(box[1]), float(box[2])


def place(x, y):
    """From pixels of a drawing to metres above its lower edge, from the middle."""
    return [round((x - 540) / 100, 2), round((height - y) / 100, 2)]


def things(landscape, is_second):
    """What stands in a landscape: sprite, bottom middle and scale."""
    for entry in notes_of(landscape, "stands here", is_second):
        sprite, where, scale = entry.split()
        x, y = map(float, where.split(","))
        yield sprite, x, y, float(scale)


def kind_of(sprite):
    for kind in (trees, plants, large, small):
        if any(sprite in names for names in kind.values()):
            return kind
    return None


def shown(sprite, order):
    """The components of an object that shows it."""
    look = {"Picture": {"Sprite": sprite, "Order": order}}
    look |= {component: {"key": sprite} for component, keys in festive.items() if sprite in keys}
    if "SpecialDayObject" in look:
        look["SpecialDayObject"]["target"] = "."
    return look


def picture(sprite, x, y, scale, flipped=False):
    thing = {"name": sprite[4:], "at": place(x, y - size(sprite)[1] * scale / 2)}
    if scale != 1:
        thing["scale"] = [round(scale, 3)] * 2
    if sprite == "map_windmill":
        return {"use": "map/Windmill", **thing}
    thing |= shown(sprite, orders.get(sprite, -8))
    if flipped:
        thing["Picture"]["FlipX"] = True
    return thing


def stand_in(sprite, landscape, used, dice):
    """Another thing for the same place, and how much smaller it has to be."""
    kind = kind_of(sprite)
    names = kind.get(landscape, []) if kind else []
    # As tall and wide as what stood there at most, so that nothing reaches over the road; nor much smaller.
    room = {name: min(1, size(sprite)[0] / size(name)[0], size(sprite)[1] / size(name)[1]) for name in names}
    names = [name for name in names if room[name] > 0.75]
    if not names:
        return sprite, 1
    least = min(used.get(name, 0) for name in names)
    choice = dice.choice([name for name in names if used.get(name, 0) == least])
    used[choice] = used.get(choice, 0) + 1
    return choice, room[choice]


@functools.cache
def road(landscape):
    """Its middle, in pixels, from one button to the next."""
    points = notes(f"scene_map_{landscape}", "buttons")[0].split()
    return [tuple(map(float, point.split(","))) for point in points]


def gap(landscape, left, top, right, bottom):
    """Between a box and the middle of the road."""
    steps = [
        (x + (to_x - x) * part / 8, y + (to_y - y) * part / 8)
        for (x, y), (to_x, to_y) in itertools.pairwise(road(landscape))
        for part in range(8)
    ]
    return min(math.hypot(max(left - x, 0, x - right), max(top - y, 0, y - bottom)) for x, y in steps)


def make_way(landscape, is_second, sprite, x, y, scale):
    """Where a thing stands that would look out from behind the buttons beside the road. None: there is no room."""
    width, tall = (side * scale for side in size(sprite))
    if sprite in flat or sprite in tiny or x - width / 2 >= strip:
        return x
    x = strip + width / 2
    bed_width, bed_tall = size(f"map_bed_{landscape}")
    for at, middle, part in beds(landscape, is_second):
        if abs(x - at) < (width + bed_width * part) / 2 and abs(y - tall / 2 - middle) < (tall + bed_tall * part) / 2:
            return None
    return x if gap(landscape, strip, y - 50, strip + width, y) > 75 else None


def stand(landscape, is_second, is_varied, dice):
    """The things of one landscape, with the height that sorts them from the back to the front."""
    used = {}
    for sprite, x, y, scale in sorted(things(landscape, is_second), key=lambda thing: thing[2]):
        is_flipped = False
        if is_varied:
            sprite, part = stand_in(sprite, landscape, used, dice)
            scale *= part
            is_flipped = dice.random() < 0.5 and not sprite.startswith("map_sign")
        x = make_way(landscape, is_second, sprite, x, y, scale)
        if x is None:
            continue
        yield (0 if sprite in flat else y), picture(sprite, x, y, scale, is_flipped)


def beds(landscape, is_second):
    """Middle and scale of the beds of a landscape, from below."""
    there = [entry.split() for entry in notes_of(landscape, "fields", is_second)]
    return sorted(([*map(float, where.split(",")), float(scale)] for where, scale in there), key=lambda bed: -bed[1])


def plants_of(landscape):
    return notes(f"map_bed_{landscape}", "twelve map_crop sprites")[0].split()


def looks(crop):
    """Of a crop on the map: as seeds, grown and ripe."""
    parts = ["half", "full"] if (art / f"map_crop_{crop}_half.svg").exists() else ["growing", "ripe"]
    return [f"map_crop_{crop}_{part}" for part in ["seeds", *parts]]


def all_fields():
    """Of all pages, in the order of their levels."""
    found = []
    for page, landscapes in enumerate(pages):
        for number in range(levels_on_page // levels_high):
            landscape, is_second = landscapes[number // 2], number % 2 == 1
            count = len(beds(landscape, is_second))
            for index in range(count):
                crop = crops[len(found) % len(crops)]
                seeds, grown, ripe = looks(crop)
                last = page * levels_on_page + number * levels_high + (index + 1) * levels_high // count
                found.append(
                    {
                        "FieldIndex": len(found),
                        "LevelBoundary": last,
                        "BoundLevelCount": levels_high // count,
                        "CropCount": len(plants_of(landscape)),
                        "CropImage": f"icon_crop_{crop}",
                        "Seeds": seeds,
                        "Plant": grown,
                        "Crop": ripe,
                    }
                )
    return found


def write_fields():
    text = f"// The crop fields, in the order of their levels. Made by tools/map/pages.py.\n[\n  {lines(all_fields(), '  ')}\n]\n"
    (content / "map" / "harvest" / "HarvestFields.json").write_text(text)


def write_landscapes():
    """Which levels lie in which, for what is seen behind them."""
    stretches = []
    for page, landscapes in enumerate(pages):
        for number, name in enumerate(landscapes, 1):
            last = page * levels_on_page + number * 2 * levels_high
            stretches.append({"LastLevel": last, "Landscape": name})
    text = f"// The land of the map, in the order of the levels. Made by tools/map/pages.py.\n[\n  {lines(stretches, '  ')}\n]\n"
    (content / "level" / "hud" / "LandscapesOfLevels.json").write_text(text)


def bed(landscape, x, y, scale, owner):
    """One with its rows of plants. Without a field it is scenery."""
    sprite = f"map_bed_{landscape}"
    width, depth = size(sprite)
    parts = []
    for plant in plants_of(landscape):
        px, py, ps = map(float, plant.split(","))
        look = {"Order": -8} if owner else {"Sprite": "map_crop_cabbage_growing", "Order": -8}
        at = [round((px - width / 2) / 100, 2), round((depth / 2 - py) / 100, 2)]
        parts.append({"name": "Crop", "at": at, "scale": [ps, ps], "Picture": look})
    whole = {"name": "Field", "at": place(x, y), "scale": [scale, scale], "Picture": {"Sprite": sprite, "Order": -8}}
    if owner:
        whole["FieldManager"] = {"highestLevel": owner["LevelBoundary"], "FieldCrops": "Crops"}
        crop = {"name": "Crop", "Picture": {"Sprite": owner["CropImage"]}}
        left = max(20, 46 + (strip - x) / scale + width / 2)  # of the sign's middle from the bed's edge
        corner = [round(left / 100 - width / 200, 2), round(30 / 100 - depth / 200, 2)]
        parts = [{"name": "Crops", "children": parts}, {"use": "map/harvest/Sign", "at": corner, "children": [crop]}]
    return {**whole, "children": parts}


def fields(landscape, number, is_second, is_on_page):
    """The beds of a landscape. Each belongs to the field that ends before it; the first field has two."""
    known = all_fields()
    first = sum(field["LevelBoundary"] <= number * levels_high for field in known)
    for index, (x, y, scale) in enumerate(beds(landscape, is_second)):
        yield y, bed(landscape, x, y, scale, known[max(0, first + index - 1)] if is_on_page else None)


def animals(landscape, is_second):
    """Kind and way of each, in pixels."""
    for entry in notes_of(landscape, "animals", is_second):
        kind, *way = entry.split()
        way = [tuple(map(float, point.split(","))) for point in way]
        picture = re.search(r'"Sprite": "(\w+)"', (content / "map" / "animals" / f"{kind}.json").read_text())[1]
        aside = max(0, strip + size(picture)[0] * animal_scale / 2 - min(x for x, _ in way))
        yield kind, [(x + aside, y) for x, y in way]


def walk(there, number):
    """Animals, each with its way."""
    for index, (kind, way) in enumerate(there):
        name = f"Way {number + 1}.{index + 1}"
        yield {"name": name, "children": [{"name": "Place", "at": place(*point)} for point in way]}
        yield {
            "use": f"map/animals/{kind}",
            "at": place(*way[0]),
            "scale": [animal_scale] * 2,
            "MapAnimalMovement": {"movePositions": f"../{name}"},
        }


def has_chest(level):
    return level in (14, 20) or (level > 30 and level % 10 == 3)


def has_wheel(level):
    return level in (16, 28) or (level > 30 and level % 10 == 6)


def wheels(page, number):
    """Level and middle of the wheels of a landscape."""
    first = page * levels_on_page + number * levels_high
    for entry in notes(f"scene_map_{kind_at(page, number)}", "wheels beside buttons"):
        step, where = entry.split()
        if has_wheel(first + int(step)):
            yield first + int(step), *map(float, where.split(","))


def is_at_wheel(there, thing):
    """Whether it would reach behind a wheel or stand in front of it."""
    sprite, (x, y) = f"map_{thing['name']}", thing["at"]
    if sprite in flat or not (art / f"{sprite}.svg").exists():
        return False
    width, tall = (side * thing.get("scale", [1])[0] / 100 for side in size(sprite))
    wheel = 0.7  # metres from its middle, where nothing else should be seen
    middles = [place(*where) for _, *where in there]
    return any(abs(x - at) < width / 2 + wheel and abs(y - up) < tall / 2 + wheel for at, up in middles)


def free_sky(landscape, is_second, there):
    """Where a cloud can come in from the right and hides neither road nor bed nor animal: how far, and at which y."""
    width, tall = size("map_cloud")
    hidden = [(x, y, 166, 110) for x, y, _ in beds(landscape, is_second)]
    hidden += [(x, y, 50, 60) for _, way in there for x, y in way]

    def is_free(x, y):
        return gap(landscape, x - width / 2, y - tall / 2, x + width / 2, y + tall / 2) > 65 and not any(
            abs(x - at) < w + width / 2 and abs(y - up) < h + tall / 2 for at, up, w, h in hidden
        )

    for y in range(200, repeat, 20):
        free = list(itertools.takewhile(lambda x: is_free(x, y), range(1080, 0, -20)))
        if len(free) > 20:
            yield free[-1], y


def cloud(sky, dice):
    """One that drifts over the landscape and back."""
    x, y = dice.choice(sky)
    inside, outside = place(x, y)[0], 6.7
    seconds = dice.randrange(70, 100)
    start = dice.randrange(seconds // 2)
    turn = seconds / 2 - start  # when it turns back
    way = inside + (outside - inside) * (1 - start / seconds * 2)
    speed = round((outside - inside) / seconds * 2, 3)
    keys = [
        {"value": round(way, 2), "out": -speed},
        {"time": round(turn, 2), "value": inside, "in": -speed, "out": speed},
        {"time": round(turn + seconds / 2, 2), "value": outside, "in": speed, "out": -speed},
        {"time": seconds, "value": round(way, 2), "in": -speed},
    ]
    return {
        "use": "map/Cloud",
        "at": [round(way, 2), place(x, y)[1]],
        "Animator": {"States": [{"Name": "Drift", "Loops": True, "Moves": [{"What": "Position.x", "Keys": keys}]}]},
    }


def kind_at(page, number):
    """Which landscape lies there; beyond the ends it goes on."""
    return pages[page][min(max(number, 0) // 2, len(pages[page]) - 1)]


def ground(page, number):
    """The drawing. Where it goes on from itself, the road lies unbroken over the crest between both."""
    name = kind_at(page, number)
    yield {"name": "Ground", "at": [0, height / 200], **shown(f"scene_map_{name}", -10)}
    road = f"map_road_{name}"
    if kind_at(page, number - 1) == name and (art / f"{road}.svg").exists():
        x, y = map(float, notes(road, "lies over")[0].split(","))
        yield {"name": "Road", "at": place(x, y), **shown(road, -9)}


def is_at_sign(page, number, thing):
    """Whether it would stand in the way of a sign to another page, or of the one behind the last level."""
    x, y = thing["at"]
    y += number * repeat / 100
    signs = []  # as in content/map/Page.json
    if page > 0:
        signs.append((2.8, 0.4))
    if page + 1 < len(pages):
        signs.append((-2.8, 218.8))
    ends = [at[1] for level, at in places(page) if level == last_level()]
    signs += [(0, y + 4.3) for y in ends]  # content/map/Clouds.json
    return any(abs(x - at) < 1.4 and abs(y - middle) < 1.8 for at, middle in signs)


def landscape_at(page, number, dice):
    """The landscape with this number from below; one more at each end lets the road go on behind the bars."""
    name = kind_at(page, number)
    is_second = number % 2 == 1
    has_own_notes = bool(notes(f"scene_map_{name}", "stands here the second time"))
    is_varied = page > 0 or (is_second and not has_own_notes)
    is_on_page = 0 <= number < levels_on_page // levels_high
    standing = list(stand(name, is_second, is_varied, dice))
    standing += fields(name, page * levels_on_page // levels_high + number, is_second, is_on_page)
    if number < 0:
        standing = [(y, thing) for y, thing in standing if 0 < y < 420]
    standing = [(y, thing) for y, thing in standing if not is_at_sign(page, number, thing)]
    turned = list(wheels(page, number)) if is_on_page else []
    standing = [(y, thing) for y, thing in standing if not is_at_wheel(turned, thing)]
    standing.sort(key=lambda each: each[0])
    alive = []
    if is_on_page:
        near = 130  # pixels from a wheel's middle
        there = [
            (kind, way)
            for kind, way in animals(name, is_second)
            if all(math.dist(point, middle) > near for point in way for _, *middle in turned)
        ]
        alive = [*walk(there, number), cloud(list(free_sky(name, is_second, there)), dice)]
    return {
        "name": f"Landscape {number + 1}",
        "at": [0, round(number * repeat / 100, 2)],
        "children": [*ground(page, number), *(thing for _, thing in standing), *alive],
    }


def level_file(level):
    return content / "level" / "levels" / f"ScriptableLevel{level}.json"


def is_hard(level):
    return level_file(level).exists() and re.search(r'"IsHardLevel":\s*true', level_file(level).read_text())


@functools.cache
def last_level():
    return next(level for level in itertools.count(1) if not level_file(level + 1).exists())


def write_releases():
    last = last_level()
    record = {
        "initialDateTime": "18/12/2026 11:00:00",
        "initialLevelCount": last,
        "maximumLevelCount": last,
        "levelsPerWeek": 0,
        "disableNewLevelUnlock": False,
    }
    text = f"// When levels come to the map. Made by tools/map/pages.py.\n{json.dumps(record, indent=2)}\n"
    (content / "map" / "releases.json").write_text(text)


def places(page):
    """Of its levels."""
    for index in range(levels_on_page):
        number, step = divmod(index, levels_high)
        x, y = place(*road(pages[page][number // 2])[step])
        yield page * levels_on_page + 1 + index, [x, round(y + number * repeat / 100, 2)]


def buttons(page):
    for number, at in places(page):
        level = {"LevelNumber": number}
        if is_hard(number):
            level["isHard"] = True
        yield {"use": "map/LevelButton", "name": f"LevelButton {number}", "at": at, "LevelButton": level}


def chests_and_wheels(page):
    for button in buttons(page):
        level = button["LevelButton"]["LevelNumber"]
        if has_chest(level):
            chest = {"use": "liveops/chests/OnMap", "name": f"LevelChest {level}", "at": button["at"]}
            yield {**chest, "LevelChestMap": {"levelNumber": level}}
    for number in range(levels_on_page // levels_high):
        for level, *middle in wheels(page, number):
            x, y = place(*middle)
            wheel = {"use": "liveops/events/wheel/OnMap", "name": f"LuckyWheel {level}"}
            yield {**wheel, "at": [x, round(y + number * repeat / 100, 2)], "LuckyWheelMap": {"parentLevel": level}}


def lines(things, indent):
    return (",\n" + indent).join(json.dumps(thing) for thing in things)


def write(page):
    dice = random.Random(page + 7)
    count = levels_on_page // levels_high
    landscapes = [landscape_at(page, number, dice) for number in range(count, -2, -1)]
    first = page * levels_on_page + 1
    text = f"""// Levels {first} to {first + levels_on_page - 1}. Made by tools/map/pages.py.
{{ "use": "map/Page", "children": [{{ "name": "MapContent", "children": [
  {{ "name": "Landscapes", "children": [
    {lines(landscapes, "    ")}
  ] }},
  {{ "name": "Buttons", "children": [
    {lines(buttons(page), "    ")}
  ] }},
  {{ "name": "Chests and wheels", "children": [
    {lines(chests_and_wheels(page), "    ")}
  ] }}
] }}] }}
"""
    (content / "map" / "scenes" / f"Map{page}.json").write_text(text)


if __name__ == "__main__":
    for page in range(len(pages)):
        write(page)
    write_fields()
    write_landscapes()
    write_releases()
