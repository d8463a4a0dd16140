#!/usr/bin/env python3
"""Plays a story with the game as it is built: play.py --play FILE [SWITCHES OF THE GAME]

The real program runs, with a practice server and an empty data folder of its own, and does what the lines of the
file say. tests/stories/README.md tells which lines there are. Pictures and the log go to build/stories/NAME."""

import contextlib
import itertools
import os
import re
import shutil
import signal
import socket
import ssl
import subprocess
import sys
import tempfile
import time
import urllib.request
from pathlib import Path

PROGRAMS = Path(os.environ.get("PROGRAMS", "build/run/bin"))
FOLDER = Path(os.environ.get("STORIES", "build/stories"))
# Of the game's own preferences: somebody who has played before.
LUMI = Path(__file__).with_name("lumi.json")
# Until the game has heard what the server says about an order.
NEWS_SECONDS = 0.1
# For what may still be on its way when a line asks for it.
PATIENCE_SECONDS = 20
# The practice server's orders that ask for such.
PATIENT_ORDERS = {"told", "fight"}
# Nothing takes that much longer than the line itself says: the program hangs.
HANGING_SECONDS = 120
# As in `rest 620` or `wait "Victory" 40`.
SECONDS_OF_LINE = re.compile(r" (\d+(?:\.\d+)?)$")
FAULT = re.compile(r"^(?:error|exception): (.*)", re.MULTILINE)


class Failure(Exception):
    pass


def name_of_end(code):
    return f"was ended by {signal.Signals(-code).name}" if code < 0 else f"ended with exit code {code}"


class Server:
    """A practice server on free ports, which keeps its game."""

    def __init__(self, folder, log):
        self.folder = folder
        self.log = log
        self.certificate = folder / "server.pem"
        self.configuration = folder / "server.json"
        self.start()

    def start(self):
        self.process = subprocess.Popen(
            [PROGRAMS / "practice_server", self.certificate, self.configuration, "--piped",
             "--keep", self.folder / "practice.game"],
            stdin=subprocess.PIPE, stdout=subprocess.PIPE, stderr=self.log, text=True)
        while not (line := self.process.stdout.readline()).startswith("To be trusted"):
            if not line:
                raise Failure("the practice server did not start")

    def obey(self, order):
        end = time.monotonic() + (PATIENCE_SECONDS if order.split()[0] in PATIENT_ORDERS else 0)
        while (answer := self.ask(order)).startswith("refused") and time.monotonic() < end:
            time.sleep(0.2)
        if answer != "ok":
            raise Failure(f"the practice server {answer}" if answer else "the practice server is gone")

    def ask(self, order):
        try:
            self.process.stdin.write(order + "\n")
            self.process.stdin.flush()
        except OSError:
            pass
        return self.process.stdout.readline().strip()

    def restart(self):
        self.process.kill()
        self.end()
        self.start()

    def end(self):
        self.process.stdin.close()
        self.process.wait()


class Game:
    """The program, moved by lines over a socket."""

    def __init__(self, server, data, log, switches, language):
        environment = dict(os.environ, XDG_DATA_HOME=str(data), LANG=f"{language}.UTF-8", TZ="UTC",
                           SDL_AUDIODRIVER="dummy")
        environment.pop("LANGUAGE", None)
        # The browser, as the desktop would open it.
        opener = data / "bin/xdg-open"
        opener.parent.mkdir(parents=True, exist_ok=True)
        opener.write_text(f'#!/bin/sh\necho "$1" >>"{data}/pages"\n')
        opener.chmod(0o755)
        environment["PATH"] = f"{opener.parent}:{environment['PATH']}"
        self.socket, other = socket.socketpair()
        with other:
            self.process = subprocess.Popen(
                [PROGRAMS / "client", "--hand", str(other.fileno()), "--trust", server.certificate,
                 "--config", server.configuration, *switches],
                env=environment, stdin=subprocess.DEVNULL, stdout=log, stderr=log, pass_fds=[other.fileno()])
        self.answers = self.socket.makefile()

    def obey(self, line):
        seconds = SECONDS_OF_LINE.search(line)
        self.socket.settimeout(HANGING_SECONDS + (float(seconds[1]) if seconds else 0))
        try:
            self.socket.sendall(line.encode() + b"\n")
            answer = self.answers.readline().strip()
        except TimeoutError:
            self.process.kill()
            raise Failure("the game hangs") from None
        except OSError:
            answer = ""
        if not answer:
            raise Failure(f"the game {name_of_end(self.process.wait())}")
        if answer != "ok":
            raise Failure(answer)

    def quit(self):
        self.obey("quit")
        try:
            code = self.process.wait(HANGING_SECONDS)
        except subprocess.TimeoutExpired:
            raise Failure("the game doesn't end") from None
        if code:
            raise Failure(f"the game {name_of_end(code)} instead of 0")
        self.kill()

    def kill(self):
        self.process.kill()
        self.process.wait()
        self.answers.close()
        self.socket.close()


class Story:
    def __init__(self, file, switches):
        self.file = file
        self.switches = switches
        self.lines = [(number, line.strip()) for number, line in enumerate(file.read_text().splitlines(), 1)
                      if line.strip() and not line.strip().startswith("#")]
        self.folder = FOLDER / file.stem
        shutil.rmtree(self.folder, ignore_errors=True)
        self.folder.mkdir(parents=True)
        self.log = self.folder / "log.txt"
        self.read = 0
        self.faults = []

    def play(self):
        """Returns what went wrong, or nothing."""
        with contextlib.ExitStack() as ends:
            log = ends.enter_context(open(self.log, "ab"))
            data = Path(ends.enter_context(tempfile.TemporaryDirectory(prefix="story-")))
            number, line = 0, "start"
            self.game = None
            ends.callback(lambda: self.game and self.game.kill())
            try:
                self.server = Server(data, log)
                ends.callback(self.server.end)
                self.devices = (data / f"device{i}" for i in itertools.count(1))
                self.device = next(self.devices)
                self.language = "en_US"
                self.start = lambda *more: Game(self.server, self.device, log, [*self.switches, *more], self.language)
                first, _, language = self.lines[0][1].partition(" ") if self.lines else ("", "", "")
                if first == "stranger":
                    self.language = language or self.language
                    self.lines.pop(0)
                else:
                    (self.device / "Isles").mkdir(parents=True)
                    shutil.copy(LUMI, self.device / "Isles/preferences.json")
                self.game = self.start()
                for number, line in self.lines:
                    self.do(number, line)
                    self.check_log(number)
                line = "the end"
                self.game.quit()
                self.check_log(number)
            except Failure as failure:
                return f"{self.file}:{number}: {line}: {failure}{self.name_error(number)}{self.take_picture()}"
        return None

    def do(self, number, line):
        name, _, rest = line.partition(" ")
        rest = rest.strip()
        if name == "server":
            self.server.obey(rest)
            time.sleep(NEWS_SECONDS)
        elif name == "restart":
            if rest in ("hard", "all"):
                self.game.kill()
            else:
                self.game.quit()
            if rest == "all":
                self.server.restart()
            link = rest.strip('"') if rest not in ("hard", "all") else ""
            self.game = self.start(*(["--link", link] if link else []))
        elif name == "screen":
            self.game.quit()
            self.switches += ["--size", rest]
            self.game = self.start()
        elif name == "stranger":
            self.game.quit()
            self.device = next(self.devices)
            self.language = rest or "en_US"
            self.game = self.start()
        elif name == "error":
            if not any(rest.strip('"') in fault for fault in self.faults):
                raise Failure("the log has no such error")
        elif name == "outside":
            self.wait_outside(rest.strip('"'))
        elif name == "page":
            self.wait_page(rest.strip('"'))
        elif name == "picture":
            self.game.obey(f'picture "{self.folder / rest}"')
        elif name == "quit":
            raise Failure("the story's end does that")
        else:
            self.game.obey(line)

    def wait_outside(self, words):
        """Until the game has told the services of others something with these words; "..." stands for any."""
        log = self.device / "Isles/outside.log"
        pattern = re.compile(".*".join(map(re.escape, words.split("..."))))
        end = time.monotonic() + PATIENCE_SECONDS
        while not (log.exists() and pattern.search(log.read_text(errors="replace"))):
            if time.monotonic() > end:
                raise Failure(f"{log.name} has no such line")
            time.sleep(0.1)

    def wait_page(self, words):
        """Until the browser shows one with these words."""
        pages = self.device / "pages"
        trust = ssl.create_default_context(cafile=self.server.certificate)
        end = time.monotonic() + PATIENCE_SECONDS
        text = "none"
        while words not in text:
            if time.monotonic() > end:
                raise Failure(f"the browser shows {text}")
            time.sleep(0.1)
            if pages.exists() and (addresses := pages.read_text().splitlines()):
                try:
                    with urllib.request.urlopen(addresses[-1], context=trust) as page:
                        text = page.read().decode()
                except OSError as error:
                    text = f"{addresses[-1]}: {error}"

    def check_log(self, number):
        """An error that no later line expects ends the story where it came."""
        with open(self.log, "rb") as log:
            log.seek(self.read)
            text = log.read()
        text = text[:text.rfind(b"\n") + 1]
        self.read += len(text)
        new = FAULT.findall(text.decode(errors="replace"))
        expected = [line[len("error "):].strip().strip('"') for other, line in self.lines
                    if other >= number and line.startswith("error ")]
        self.faults += new
        for fault in new:
            if not any(words in fault for words in expected):
                raise Failure(f"the log has an error: {fault}")

    def name_error(self, number):
        """What the log tells of a failed step: it may have hung for that."""
        try:
            self.check_log(number)
        except Failure as error:
            return f"; {error}"
        return ""

    def take_picture(self):
        picture = self.folder / "failed.png"
        try:
            self.game.obey(f'picture "{picture}"')
            return f"\n    picture: {picture}\n    log: {self.log}"
        except (Failure, AttributeError):
            return f"\n    log: {self.log}"


def main(arguments):
    if "--play" not in arguments[:-1]:
        sys.exit(__doc__)
    place = arguments.index("--play")
    file = Path(arguments[place + 1])
    if not file.is_file():
        sys.exit(f"There is no story {file}")
    begin = time.monotonic()
    failure = Story(file, arguments[:place] + arguments[place + 2:]).play()
    if failure:
        sys.exit(failure)
    print(f"{file.stem}: played in {time.monotonic() - begin:.1f} s", flush=True)


if __name__ == "__main__":
    main(sys.argv[1:])
