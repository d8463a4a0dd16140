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

# build PRESET TARGET...: configures on the first call, and anew when the presets have changed or the checkout was copied or
# moved, since it would go on building the old one's sources; ninja itself notices other changed CMake files.
build() {
  preset=$1
  shift
  install_packages
  if [ ! -f "build/$preset/build.ninja" ] || [ CMakePresets.json -nt "build/$preset/CMakeCache.txt" ] ||
    ! grep -qxF "CMAKE_HOME_DIRECTORY:INTERNAL=$(pwd -P)" "build/$preset/CMakeCache.txt"; then
    cmake --fresh --preset "$preset" || exit 1
  fi
  cmake --build "build/$preset" --target "$@" || exit 1
}
