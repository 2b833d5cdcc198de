"""Draws icons and frames: adds the outline, light and shadow of frame.svg to the flat drawings in the other .svg
files."""
import re
import subprocess
from pathlib import Path

HERE = Path(__file__).resolve().parent
STYLE = (HERE.parents[1] / "content/style.txt").read_text()
COLOURS = {name: "#" + value for name, value in re.findall(r"^  ([\w-]+) +([0-9a-f]{6})\b", STYLE, re.M)}
FILES = {file.stem: file for folder in ("", "frames") for file in sorted((HERE / folder).glob("*.svg")) if file.stem != "frame"}
if hidden := [file.name for file in HERE.glob("*.svg") if (HERE / "frames" / file.name).exists()]:
    raise SystemExit(f"art/icons and its frames both draw {', '.join(hidden)}: the game could show only one of them")


def framed(name):
    """Returns the drawing's finished SVG text, with outline, light and shadow, and its width and height."""
    text = FILES[name].read_text()
    width, height = re.search(r'viewBox="0 0 (\d+) (\d+)"', text).groups()
    look = (re.search(r'data-look="(\w+)"', text) or ["", "toy"])[1]
    shapes = re.search(r"<svg[^>]*>(.*)</svg>", text, re.S)[1]
    unknown = set(re.findall(r'class="([^"]*)"', shapes)) - set(COLOURS)
    if unknown:
        raise SystemExit(f"{name}.svg: style.txt has no colour {', '.join(sorted(unknown))}")
    svg = (HERE / "frame.svg").read_text()
    for word, value in {
        "OUTLINE": '<g class="outline">SHAPES</g>' if look == "toy" else "",
        "LOOK": look,
        "COLOURS": " ".join(f".{colour}{{fill:{value}}}" for colour, value in COLOURS.items()),
        "INK": COLOURS["ink"],
        "WIDTH": width,
        "HEIGHT": height,
        "SHAPES": shapes,
    }.items():
        svg = svg.replace(word, value)
    return svg, int(width), int(height)


def png(svg, height):
    return subprocess.run(["rsvg-convert", "--height", str(height), "--keep-aspect-ratio"],
                          input=svg.encode(), stdout=subprocess.PIPE, check=True).stdout
