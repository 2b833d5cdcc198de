"""Pictures of whole streets that the game shows: viewer/scenes/NAME.txt becomes Pictures/NAME.png."""
import subprocess
import tempfile
from pathlib import Path

ART = Path(__file__).resolve().parent


def scene(path):
    path.parent.mkdir(exist_ok=True)
    picture = path.with_suffix(".png")
    with tempfile.NamedTemporaryFile(suffix=".png") as file:
        subprocess.run([ART / "viewer/view", ART / f"viewer/scenes/{path.name}.txt", "--size", "1080x1920", "-o", file.name],
                       check=True, capture_output=True)
        subprocess.run(["pngquant", "--force", "--speed", "1", "-o", picture, "200", file.name], check=True)
    return f"{path.name:24}{picture.stat().st_size / 1024:7.0f} KB"
