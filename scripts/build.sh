# Shared by ./run and ./test: installs what is missing, configures and builds.
# Each step is announced; a failure names the step that failed.

step="start"
say() { step="$*"; printf '\n== %s\n' "$*"; }
failed() { printf '\nFAILED: %s\n' "$step" >&2; exit 1; }
trap failed ERR

install_packages() {
  local missing=()
  for package in $(cat packages.txt); do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
  done
  [ ${#missing[@]} -gt 0 ] || return 0
  say "Installing ${missing[*]}"
  local as_root=()
  [ "$(id -u)" = 0 ] || as_root=(sudo)
  "${as_root[@]}" apt-get update -qq
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

# build <preset> [target...]
build() {
  local preset=$1
  shift
  say "Configuring ($preset)"
  cmake --preset "$preset" --log-level=WARNING
  # A precompiled header that is made while its old form lies there is new to the compiler cache, and so is all that uses it.
  find "build/$preset" -name '*.gch' ! -newer src/Precompiled.h -delete
  say "Building ${*:-everything} ($preset)"
  cmake --build --preset "$preset" ${*:+--target "$@"}
}
