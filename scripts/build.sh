# For the scripts that build first: installs what is missing, configures and builds.
# Each step is announced; a failure names the step that failed.

step="start"
say() { step="$*"; printf '\n== %s\n' "$*"; }
failed() { printf '\nFAILED: %s\n' "$step" >&2; exit 1; }
trap failed ERR
cd -P .  # through a symbolic link all would be built again

# explain <script> <option>: answers --help with the comment at the script's top, and so any option that it does not know.
explain() {
  local text
  text=$(sed -n '2,/^[^#]/s/^# //p' "$1")
  case $2 in
    -h | --help) echo "$text"; exit ;;
  esac
  printf 'Unknown: %s\n%s\n' "$2" "$text" >&2
  exit 2
}

install_packages() {
  local missing=()
  for package in $(cat packages.txt); do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
  done
  [ ${#missing[@]} -gt 0 ] || return 0
  local as_root=()
  [ "$(id -u)" = 0 ] || as_root=(sudo)
  if [ ${#as_root[@]} -gt 0 ] && ! command -v sudo >/dev/null; then
    printf 'Packages are missing, and there is no sudo. Run this once as root:\n%s\n' \
      "apt-get update && apt-get install --no-install-recommends ${missing[*]}" >&2
    exit 1
  fi
  say "Installing ${missing[*]}"
  "${as_root[@]}" apt-get update -qq
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

# build <preset> [target...]
build() {
  local preset=$1
  shift
  # One at a time in this folder. What is started later does not hold the lock.
  local lock
  mkdir -p build
  exec {lock}>"build/$preset.lock"
  flock --nonblock "$lock" || { say "Waiting for another build"; flock "$lock"; }
  say "Configuring ($preset)"
  local cache=build/$preset/CMakeCache.txt
  if [ -f "$cache" ] && ! [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$cache")" -ef . ]; then
    # The checkout was moved or copied. Only its settings stay, above all the keys.
    sed -i '/^BOWSPRIT_/!d' "$cache"
    rm -rf "build/$preset/CMakeFiles"
  fi
  cmake --preset "$preset" --log-level=WARNING
  # A precompiled header that is made while its old form lies there is new to the compiler cache, and so is all that uses it.
  find "build/$preset" -name '*.gch' ! -newer src/Precompiled.h -delete
  say "Building ${*:-everything} ($preset)"
  cmake --build --preset "$preset" ${*:+--target "$@"}
  exec {lock}>&-
}
