"""./run, as players start it: twice, side by side, and again as soon as the last game has ended."""

import os
import signal
import subprocess
import tempfile
import time
import unittest
from pathlib import Path

# For what a busy machine does sooner or later.
PATIENCE_SECONDS = 60


def wait_until(is_so, what):
    end = time.monotonic() + PATIENCE_SECONDS
    while not is_so():
        if time.monotonic() > end:
            raise AssertionError(f"{what} has not come")
        time.sleep(0.05)


# Its look for leaks would keep an ended game longer than the next one waits.
ENVIRONMENT = dict(os.environ, ASAN_OPTIONS="detect_leaks=0")


class RunTest(unittest.TestCase):
    def setUp(self):
        folder = tempfile.TemporaryDirectory()
        self.addCleanup(folder.cleanup)
        self.folder = Path(folder.name)

    def start(self, home, *switches):
        run = subprocess.Popen(["./run", "--offscreen", *switches], stdin=subprocess.DEVNULL, stdout=subprocess.DEVNULL,
                               stderr=subprocess.PIPE, text=True, env=dict(ENVIRONMENT, XDG_DATA_HOME=str(home)))
        self.addCleanup(run.stderr.close)
        self.addCleanup(run.wait, PATIENCE_SECONDS)
        self.addCleanup(run.terminate)
        return run

    def refusal(self, run):
        self.assertEqual(run.wait(PATIENCE_SECONDS), 1)
        return run.stderr.read()

    def play(self, home, *switches):
        """Returns once the game has had answers: they are kept each time."""
        file = home / "Isles/practice.game"
        before = file.stat().st_mtime_ns if file.exists() else None
        run = self.start(home, *switches)
        wait_until(lambda: run.poll() is not None or file.exists() and file.stat().st_mtime_ns != before, "the game")
        self.assertIsNone(run.poll(), run.poll() and run.stderr.read())
        return run

    def test_each_folder_has_one_game_at_a_time(self):
        one, other = self.folder / "one", self.folder / "other"
        first = self.play(one)
        second = self.play(other)
        self.assertIn("The game is open already", self.refusal(self.start(one, "--new")))
        self.assertTrue((one / "Isles/practice.game").exists())

        programs = Path(f"/proc/{first.pid}/task/{first.pid}/children").read_text().split()
        self.assertEqual(len(programs), 2)
        first.kill()
        self.play(one)
        self.assertFalse([program for program in programs if Path("/proc", program, "exe").exists()])
        second.terminate()
        self.assertEqual(second.wait(PATIENCE_SECONDS), 130)
        self.play(other)

    def test_a_game_that_cannot_be_kept_does_not_begin(self):
        (self.folder / "file").touch()
        (self.folder / "damaged/Isles/practice.game").mkdir(parents=True)
        for home, reason in {"file": "file/Isles: ", "damaged": "damaged/Isles/practice.game: "}.items():
            with self.subTest(home):
                self.assertIn(reason, self.refusal(self.start(self.folder / home)))

    def test_one_build_waits_for_the_other_but_not_for_what_that_leaves_behind(self):
        (self.folder / "packages.txt").touch()
        compiler = self.folder / "cmake"
        compiler.write_text("#!/bin/sh\nsleep 600 >/dev/null 2>&1 &\necho $! >>left\necho building\n"
                            "until [ -e go ]; do sleep 0.05; done\n")
        compiler.chmod(0o755)
        command = ["sh", "-c", '. "$0"; build run game', Path("scripts/build.sh").absolute()]
        environment = dict(os.environ, PATH=f"{self.folder}:{os.environ['PATH']}")
        builds = []
        try:
            for first_words in ("building", "Waiting for another build."):
                builds.append(subprocess.Popen(command, cwd=self.folder, env=environment, text=True,
                                               stdout=subprocess.PIPE))
                self.assertEqual(builds[-1].stdout.readline().strip(), first_words)
            (self.folder / "go").touch()
            self.assertEqual([build.wait(PATIENCE_SECONDS) for build in builds], [0, 0])
        finally:
            (self.folder / "go").touch()
            for process in (self.folder / "left").read_text().split():
                os.kill(int(process), signal.SIGKILL)
            for build in builds:
                build.communicate()


if __name__ == "__main__":
    unittest.main()
