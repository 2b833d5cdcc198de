"""What the Python scripts in tests/shows share: functions that build the game, play scripts in it,
read its trace, and start servers.

    with game.folder() as folder:
        player = game.Home(folder / "player")
        played = player.play("wait for GroupArrived\nowns\n")
        print(played.profiles[-1]["Wallet"])

The game is built before it is first used. To test another program, name it: GAME=build/check/ironpace tests/shows/measured/…
"""
import contextlib
import json
import os
import re
import shutil
import signal
import socket
import subprocess
import sys
import tempfile
import threading
import time
from dataclasses import dataclass
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
# Environment in which the graphics driver draws nothing. Like ./play, it keeps Mesa from starting a thread of its own.
DRAW_NOTHING = {"GALLIUM_NOOP": "true", "GALLIUM_THREAD": "0"}
_building = threading.Lock()
_programs = {}


def program(target="ironpace"):
    """Returns the path of the program. Builds it first if that has not happened in this run."""
    with _building:
        if target not in _programs:
            if target == "ironpace" and "GAME" in os.environ:
                _programs[target] = Path(os.environ["GAME"]).resolve()
            else:
                preset = "release" if (ROOT / "build/release").exists() else "play"  # as ./play does
                if subprocess.run([ROOT / "tools/build", preset, target], stdout=sys.stderr).returncode:
                    sys.exit(f"{target} cannot be built")
                _programs[target] = ROOT / "build" / preset / target
        return _programs[target]


def need_packages(file="tests/shows/packages"):
    """Ends the script if packages of this list are missing, and prints the command that installs them."""
    if subprocess.run([ROOT / "tools/need", ROOT / file]).returncode:
        sys.exit(1)


@contextlib.contextmanager
def folder():
    """Gives an empty folder to a `with` block, and deletes the folder afterwards."""
    with tempfile.TemporaryDirectory(prefix="ironpace-shows-") as name:
        yield Path(name)


def read_trace(file):
    """Returns the events of a trace. The last line may be incomplete, because the game was killed: then it is left out."""
    lines = file.read_text(errors="replace").splitlines() if file.exists() else []
    return [json.loads(line) for line in lines if line.endswith("}")]


@dataclass
class Played:
    """What has happened while a script was played."""
    events: list  # the events of the trace, as dictionaries
    code: int     # the exit code: 0, 1 after an error, or -9 if the script has killed the game (137 with `is_drawn`)
    errors: str   # what the game has printed about errors

    def all(self, event, **fields):
        """Returns the events with this name and these fields."""
        return [one for one in self.events if one["event"] == event and fields.items() <= one.items()]

    @property
    def profiles(self):
        """The player's profiles, in the order in which the script's lines `owns` wrote them into the trace."""
        return [json.loads(event["profile"]) for event in self.all("Owns")]


class Home:
    """The home folder of a player, with all his saved files. It need not exist yet."""

    def __init__(self, path):
        self.path = Path(path)

    def copy(self, name):
        """Copies the home folder to a folder `name` beside it, and returns the copy. Replaces an older copy."""
        copied = self.path.with_name(name.replace(" ", "-"))
        shutil.rmtree(copied, ignore_errors=True)
        return Home(shutil.copytree(self.path, copied))

    def play(self, script, *options, seed=1, size="540x960", clock=None, server=None, is_drawn=False, may_fail=False,
             seconds=300):
        """Plays the script without a window, and returns what has happened. Ends this program if that takes longer than
        `seconds` of real time, or if the game fails and `may_fail` is False. The line "dies" in a script kills the game;
        that is no failure. Pictures are only saved if `is_drawn` is True."""
        script_file, trace = Path(f"{self.path}.txt"), Path(f"{self.path}.trace")
        script_file.write_text(script)
        trace.unlink(missing_ok=True)
        look = ["xvfb-run", "-a", "-s", "-screen 0 1280x2600x24", program(), "--speed", "1000"] if is_drawn else [program(), "--headless"]
        command = [*look, "--home", self.path, "--seed", str(seed), "--size", size, "--script", script_file,
                   "--trace", trace, *(["--clock", clock] if clock else []), *(["--server", server.connection] if server else []),
                   *map(str, options)]
        try:
            done = subprocess.run(command, stdout=subprocess.DEVNULL, stderr=subprocess.PIPE, text=True, errors="replace",
                                  timeout=seconds)
        except subprocess.TimeoutExpired:
            sys.exit(f"The game has not ended after {seconds} seconds. The script:\n{script}")
        killed = -signal.SIGKILL, 128 + signal.SIGKILL  # the second one comes from xvfb-run
        is_killed = done.returncode in killed and "dies" in script
        if done.returncode and not is_killed and not may_fail:
            sys.exit(f"The game has failed. The script:\n{script}\nIts errors:\n{done.stderr[-3000:]}")
        return Played(read_trace(trace), done.returncode, done.stderr)


def logged_errors(log, *expected):
    """Returns the errors in the log of a server or a killed game, except those that contain one of the `expected` texts."""
    lines = Path(log).read_text(errors="replace").splitlines()
    return [line for line in lines if re.match(r"([\d-]+ [\d:]+ )?error: ", line) and not any(text in line for text in expected)]


class Server:
    """A game server on this machine, with a home folder of its own. `with game.Server(folder) as server:` starts and ends it.
    Ends this program if the server has crashed or logged an error."""

    def __init__(self, home, clock=None):
        self.home, self.clock, self.process = Path(home), clock, None
        self.log = self.home.with_name(self.home.name + ".log")
        self.connection = self.home / "connection.json"  # the connection file, with the server's address and keys
        with socket.create_server(("127.0.0.1", 0)) as free:
            self.port = free.getsockname()[1]

    def start(self):
        """Starts the server, and returns as soon as it accepts connections."""
        self.home.mkdir(parents=True, exist_ok=True)
        clock = ["--clock", self.clock] if self.clock else []
        with open(self.log, "a") as errors:
            self.process = subprocess.Popen([program(), "--serve", str(self.port), "--home", self.home, *clock],
                                            stdout=subprocess.DEVNULL, stderr=errors)
        while self.process.poll() is None:
            with contextlib.suppress(OSError):
                return socket.create_connection(("127.0.0.1", self.port)).close()
            time.sleep(0.05)
        sys.exit("The server does not start: " + self.log.read_text()[-1000:])

    def stop(self):
        """Ends the server with SIGTERM, as its operator would, and waits until it has ended."""
        self.process.terminate()  # has no effect if the server has ended by itself
        code = self.process.wait()
        if errors := logged_errors(self.log):
            sys.exit("The server has logged an error: " + errors[0])
        if code:
            sys.exit(f"The server has ended with code {code}: " + self.log.read_text()[-1000:])

    def __enter__(self):
        self.start()
        return self

    def __exit__(self, *_):
        self.stop()


class Report:
    """Prints a line for each check. `sys.exit(report.failed)` then ends the script with 1 if one of them has failed."""

    def __init__(self):
        self.failed = False

    def check(self, what, is_right, *found):
        """Prints whether a check has passed. Prints `found` only if it has not."""
        self.failed |= not is_right
        print(f"{'ok   ' if is_right else 'WRONG'}  {what}", *([] if is_right else [":", *found]), flush=True)
