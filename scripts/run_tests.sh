#!/bin/bash
# run_tests.sh PROGRAM: runs a program of tests, as ctest does. The leak check at its end can itself break down, which says
# nothing about the tests: only then, and if none of them failed, the program is run once more.
set -o pipefail
log=$(mktemp)
trap 'rm -f "$log"' EXIT

"$@" 2>&1 | tee "$log"
status=$?
if grep -q 'LeakSanitizer has encountered a fatal error' "$log" && ! grep -qF '[  FAILED  ]' "$log"; then
  echo 'The leak check broke down. Once more:'
  "$@"
  status=$?
fi
exit $status
