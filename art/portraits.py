"""Portraits are pictures of the finished models: NAME.png shows the face, NAME-whole.png the whole figure.
NAME-logo.png is the name as a sign over a shop."""
import json
import struct
import subprocess
import tempfile
from pathlib import Path

from PIL import Image, ImageDraw, ImageFont

from models.monsters import NAMES

ART = Path(__file__).resolve().parent
SITTERS = {**{name: f"Monsters/{name}" for name in NAMES}, "comet": "Pets/comet",
           **{name: f"Defenders/{name}" for name in ("colonel", "admiral", "general")}}
CALM = "moth", "comet", "plant", "colonel", "admiral", "general"      # a roar would hide their face or spread them too wide

LETTERS = {"dino": "#16A890", "gorilla": "#9059C4", "moth": "#B0275F", "tortoise": "#7E9A2E", "blob": "#F0559A", "dragon": "#D9433F",
           "alien": "#2F8DF2", "plant": "#3F9A3A", "robodino": "#66719A", "yeti": "#3B5B9A", "pig": "#E8715F", "rabbit": "#F08A1C"}


def eyes(model):
    """How high the eyes are, and how large the figure is made."""
    raw = model.read_bytes()
    nodes = json.loads(raw[20:20 + struct.unpack("<I", raw[12:16])[0]])["nodes"]
    parent = {child: number for number, node in enumerate(nodes) for child in node.get("children", [])}
    number = next((number for number, node in enumerate(nodes) if node["name"] == "lids"), None)
    if number is None:
        return .9, .5       # the comet is all face
    high, size = 0, 1
    while number is not None:
        node = nodes[number]
        high = (high + node.get("translation", (0, 0, 0))[1]) * node.get("scale", (1,))[0]
        size *= node.get("scale", (1,))[0]
        number = parent.get(number)
    return high, size


def picture(model, path, size, *options):
    """Cuts the figure out, trims what is empty and takes few colours."""
    with tempfile.NamedTemporaryFile(suffix=".png") as file:
        subprocess.run([ART / "viewer/view", model, "--cut", "--above", ".1", "--size", size, "-o", file.name, *map(str, options)],
                       check=True, capture_output=True)
        drawing = Image.open(file.name)
        drawing.crop(drawing.getchannel("A").point(lambda alpha: 255 * (alpha > 8)).getbbox()).save(path)
    subprocess.run(["pngquant", "--force", "--ext", ".png", "--quality", "50-90", "--speed", "1", path], check=True)


def logo(name, path):
    """Letters that were put up by somebody in a hurry."""
    font = ImageFont.truetype(str(ART.parent / "content/Fonts/headline.ttf"), 150)
    word = {"robodino": "RoboDino"}.get(name, name.capitalize())
    sign = Image.new("RGBA", (170 * len(word) + 120, 330))
    for edge, paint, down in ((30, "#2b1a3d", 14), (30, "#2b1a3d", 0), (17, "#fff3dc", 0), (0, LETTERS.get(name, "#F08A1C"), 0)):
        x = 60
        for number, letter in enumerate(word):
            wide = font.getlength(letter)
            card = Image.new("RGBA", (int(wide) + 120, 330))
            ImageDraw.Draw(card).text((60, 225), letter, paint, font, "ls", stroke_width=edge)
            card = card.rotate((5, -4, 3, -5)[number % 4], Image.BICUBIC)
            sign.alpha_composite(card, (int(x) - 60, (14, 2, 18, 6)[number % 4] + down) if x >= 60 else (0, 0))
            x += wide + 8
    sign = sign.crop(sign.getbbox())
    sign.resize((sign.width * 3 // 5, sign.height * 3 // 5), Image.LANCZOS).save(path)
    subprocess.run(["pngquant", "--force", "--ext", ".png", "--quality", "50-90", "--speed", "1", path], check=True)


def portrait(path):
    name = path.name
    model = ART.parent / "content/Models" / f"{SITTERS[name]}.glb"
    path.parent.mkdir(exist_ok=True)
    high, size = eyes(model)
    picture(model, path.with_suffix(".png"), "384x384", "--clip", "idle", "--at", 0, "--turn", 16, "--look", high + .05 * size, "--span", 3.9 * size)
    whole = path.with_name(f"{name}-whole.png")
    picture(model, whole, "640x720", "--clip", "idle" if name in CALM else "roar", "--at", .36, "--turn", 14, "--span", 7 * size)
    logo(name, path.with_name(f"{name}-logo.png"))
    return f"{name:24}{whole.stat().st_size / 1024:7.0f} KB"
