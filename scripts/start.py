#!/usr/bin/env python3
"""Starts the game as it is built, with a practice server that keeps it: start.py [SWITCHES OF THE GAME]

Both end with this program, however it ends. A data folder holds one game at a time; others are played beside it."""

import errno
import fcntl
import os
import signal
import subprocess
import sys
import tempfile
import threading
import time
from pathlib import Path

PROGRAMS = Path(os.environ.get("PROGRAMS", "build/run/bin"))
# All that the practice server says; of several the one that was started last.
LOG = PROGRAMS.parent / "practice.log"
# A game that was just closed or killed is still ending.
PATIENCE_SECONDS = 5
# What hangs for longer at its end is killed.
ENDING_SECONDS = 20
ENDS = (signal.SIGINT, signal.SIGTERM)
# Whoever hasn't read it by then doesn't sit there.
READING_SECONDS = 60
# A program of its own, so that nobody waits for it.
MESSAGE = """import ctypes, sys
ctypes.CDLL("libSDL2-2.0.so.0").SDL_ShowSimpleMessageBox(0, b"Isles", sys.argv[1].encode(), None)"""


class Refusal(Exception):
    pass


def take(folder):
    """Nobody else gets the folder as long as what is returned is open, here or in a program that inherits it."""
    try:
        folder.mkdir(mode=0o700, parents=True, exist_ok=True)
        lock = os.open(folder, os.O_RDONLY)
        tempfile.TemporaryFile(dir=folder).close()
    except OSError as error:
        # What a full disk means for an old game the server tells the player.
        if error.errno not in (errno.ENOSPC, errno.EDQUOT) or not folder.exists():
            raise Refusal(f"The game can't be kept in {folder}: {error.strerror}") from None
    end = time.monotonic() + PATIENCE_SECONDS
    while True:
        try:
            fcntl.flock(lock, fcntl.LOCK_EX | fcntl.LOCK_NB)
            return lock
        except BlockingIOError:
            if time.monotonic() > end:
                raise Refusal("The game is open already") from None
            time.sleep(0.05)


def check_readable(file):
    """What can't be read would begin anew, and be written over."""
    try:
        file.read_bytes()
    except FileNotFoundError:
        pass
    except OSError as error:
        raise Refusal(f"The kept game can't be read: {file}: {error.strerror}") from None


def open_log():
    try:
        # An older game's server goes on writing into its own, which has no name any more.
        LOG.unlink(missing_ok=True)
        return open(LOG, "wb", buffering=0)
    except OSError:
        return open(os.devnull, "wb", buffering=0)


def copy(source, *targets, until=None):
    """Returns whether a line came that begins so."""
    for line in source:
        for target in targets:
            try:
                target.write(line)
            except OSError:
                pass  # A full disk or a closed terminal keeps nobody from playing.
        if until and line.startswith(until):
            return True
    return False


def start(signal_at_end, name, *arguments, **how):
    """It gets this signal also if this program is killed."""
    return subprocess.Popen(["setpriv", "--pdeathsig", signal_at_end, PROGRAMS / name, *arguments], **how)


def end(program):
    program.terminate()
    try:
        program.wait(ENDING_SECONDS)
    except subprocess.TimeoutExpired:
        program.kill()
        program.wait()


def play(arguments):
    """Returns the game's exit code."""
    # The system knows the home of those without HOME, too, but the game doesn't.
    home = Path(os.environ.get("XDG_DATA_HOME") or Path.home() / ".local/share")
    kept = home / "Isles/practice.game"
    preferences = home / "Isles/preferences.json"
    lock = take(kept.parent)
    if "--new" in arguments:
        kept.unlink(missing_ok=True)
    if "--lumi" in arguments:
        if preferences.exists():
            raise Refusal("Somebody plays on this device already. Lumi needs an empty one:\n"
                          "  XDG_DATA_HOME=$(mktemp -d) ./run --lumi")
        preferences.touch(mode=0o600)
        preferences.write_bytes(Path(__file__).with_name("lumi.json").read_bytes())
    check_readable(kept)
    check_readable(preferences)

    # In memory, since the disk may be full, and without a name, so that nothing is left behind.
    shared = [os.memfd_create(name) for name in ("certificate", "configuration")]
    certificate, configuration = (f"/dev/fd/{file}" for file in shared)
    log = open_log()
    terminal = open(sys.stderr.fileno(), "wb", buffering=0, closefd=False)
    programs = []
    try:
        # It obeys what is typed here, and has the folder until it has written everything.
        server = start("TERM", "practice_server", certificate, configuration, "--keep", kept,
                       pass_fds=[lock, *shared], stdout=subprocess.PIPE, stderr=subprocess.PIPE)
        programs.append(server)
        faults = threading.Thread(target=copy, args=(server.stderr, log, terminal))
        faults.start()
        if not copy(server.stdout, log, until=b"To be trusted"):
            faults.join()
            raise Refusal(f"The practice server did not start; {LOG} tells why")
        threading.Thread(target=copy, args=(server.stdout, log)).start()
        game = start("KILL", "client", "--trust", certificate, "--config", configuration,
                     *(word for word in arguments if word not in ("--new", "--lumi")),
                     pass_fds=shared, env=dict(os.environ, XDG_DATA_HOME=str(home)))
        programs.append(game)
        return game.wait()
    finally:
        # Pressed again, Ctrl+C would leave them to themselves.
        for number in ENDS:
            signal.signal(number, signal.SIG_IGN)
        for program in reversed(programs):
            end(program)


def tell(text, arguments):
    print(text, file=sys.stderr)
    if sys.stderr.isatty() or {"--offscreen", "--for"} & set(arguments):
        return
    # Started from the desktop, the game would seem to do nothing.
    subprocess.Popen(["timeout", str(READING_SECONDS), sys.executable, "-c", MESSAGE, text],
                     stdin=subprocess.DEVNULL, stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL)


def main(arguments):
    if "--help" in arguments:
        os.execv(PROGRAMS / "client", ["client", "--help"])
    for number in ENDS:
        signal.signal(number, lambda *_: sys.exit(130))
    try:
        code = play(arguments)
        sys.exit(code if code >= 0 else 128 - code)
    except Refusal as refusal:
        tell(str(refusal), arguments)
        sys.exit(1)


if __name__ == "__main__":
    main(sys.argv[1:])
