"""Stories that can't be played must say why, and where."""

import os
import subprocess
import sys
import tempfile
import unittest
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

sys.dont_write_bytecode = True
sys.path.insert(0, "scripts")
import play  # noqa: E402

# What the story is; what its player is told.
CASES = {
    "missing": ('# It says so\nstranger\n\nwait "Nobody" 0.1', 'missing.txt:4: wait "Nobody" 0.1: it has not come'),
    "covered": ('stranger\nwait "Accept"\ngone "Accept" 0.1', "covered.txt:3: gone \"Accept\" 0.1: it is still there"),
    "unknown": ("jump 5", 'unknown.txt:1: jump 5: nobody knows what "jump" means'),
    "another": ('wait PreloaderView\nstranger\npress "Accept"\nrestart zenthrania:/home\ngone "Accept"\nstranger\n'
                'gone "Accept" 0.1\nwait "Accept"\nquit', "another.txt:9: quit: the story's end does that"),
    "server": ("server dance", "server.txt:1: server dance: the practice server refused: There are these orders"),
    "silent": ('wait PreloaderView\nerror "anything"', 'silent.txt:2: error "anything": the log has no such error'),
    "picture": ("picture log.txt/a.png", "picture.txt:1: picture log.txt/a.png: it can't be written"),
}


class PlayTest(unittest.TestCase):
    def test_what_goes_wrong_is_named_by_its_line(self):
        with tempfile.TemporaryDirectory() as folder, ThreadPoolExecutor(4) as players:
            def run_story(name):
                file = Path(folder, f"{name}.txt")
                file.write_text(CASES[name][0])
                return subprocess.run(["scripts/play.py", "--offscreen", "--play", file], capture_output=True, text=True,
                                      env=dict(os.environ, STORIES=folder))
            for name, run in zip(CASES, players.map(run_story, CASES)):
                with self.subTest(name):
                    self.assertIn(CASES[name][1], run.stderr)
                    self.assertEqual(run.returncode, 1)
            self.assertGreater(Path(folder, "covered/failed.png").stat().st_size, 10000)

    def test_an_error_counts_unless_a_later_line_expects_it(self):
        with tempfile.TemporaryDirectory() as folder:
            play.FOLDER = Path(folder)
            file = Path(folder, "shop.txt")
            file.write_text('press "Buy"\nerror "already bought"\nwait "Shop"')
            story = play.Story(file, [])

            def log(text):
                with open(story.log, "a") as out:
                    out.write(text)
            log("error: Shop: already bought\nno error: at all\nerror: half a li")
            story.check_log(1)
            story.do(2, 'error "already bought"')
            log("ne\n")
            with self.assertRaisesRegex(play.Failure, "half a line"):
                story.check_log(2)
            log("error: Shop: already bought\n")
            with self.assertRaisesRegex(play.Failure, "already bought"):
                story.check_log(3)


if __name__ == "__main__":
    unittest.main()
