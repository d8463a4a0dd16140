# Shared by ./run, ./test and .ci/run, which start in the project's root.

# Prints the packages of packages.txt that this machine lacks.
missing_packages() {
  wanted=$(grep -v '^#' packages.txt)
  # It fails if it has never heard of one of them, which is an answer too.
  { dpkg-query -W -f='${Package} ${db:Status-Status}\n' $wanted 2>/dev/null || true; } |
    awk -v wanted="$wanted" '$2 == "installed" { has[$1] = 1 }
      END { n = split(wanted, names, /[ \n]+/); for (i = 1; i <= n; i++) if (!(names[i] in has)) print names[i] }'
}

install_packages() {
  missing=$(missing_packages | tr '\n' ' ')
  [ -n "$missing" ] || return 0
  echo "Installing what is missing: $missing"
  install="apt-get update && DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing"
  if [ "$(id -u)" = 0 ]; then
    sh -c "$install"
  else
    sudo sh -c "$install"
  fi || {
    echo "That did not work. Type this, then try again:" >&2
    echo "  su -c '$install'" >&2
    exit 1
  }
}

# alone FOLDER COMMAND...: only one at a time does something to this folder; others wait, and say so.
alone() {
  exec 9<"$1" || exit 1
  flock -n 9 || {
    echo "Waiting for another build."
    flock 9
  }
  shift
  # Nothing that goes on behind it may inherit the lock.
  "$@" 9<&-
  exec 9<&-
}

# build PRESET TARGET...: configures on the first call, and anew when the presets have changed or the checkout was copied or
# moved, since it would go on building the old one's sources; ninja itself notices other changed CMake files.
build() {
  alone /var/lib/dpkg install_packages
  mkdir -p "build/$1"
  alone "build/$1" build_preset "$@"
}

build_preset() {
  preset=$1
  shift
  if [ ! -f "build/$preset/build.ninja" ] || [ CMakePresets.json -nt "build/$preset/CMakeCache.txt" ] ||
    ! grep -qxF "CMAKE_HOME_DIRECTORY:INTERNAL=$(pwd -P)" "build/$preset/CMakeCache.txt"; then
    cmake --fresh --preset "$preset" || exit 1
  fi
  cmake --build "build/$preset" --target "$@" || exit 1
}
