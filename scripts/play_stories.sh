#!/bin/sh
# Plays all stories of tests/stories, several at once, or those whose names or files are given; with the game as it is built.
cd "$(dirname "$0")/.." || exit 1
[ $# -gt 0 ] || set -- $(find tests/stories -name '*.txt' | sort)
printf '%s\n' "$@" | sed 's|.*/||; s|\.txt$||' | xargs -P "${CTEST_PARALLEL_LEVEL:-$(nproc)}" -I NAME \
  scripts/play.py --offscreen --play tests/stories/NAME.txt
