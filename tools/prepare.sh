# Sourced by play and test: makes sure that this machine has what the game needs, and says what it does.

graphics="libgl1 libgl1-mesa-dri libx11-6 libxrandr2 libxinerama1 libxcursor1 libxi6"
screen="xvfb xauth"
desktop="openbox x11-utils xdotool" # For the tests that play with a mouse.
reminders="libnotify-bin"

say() { echo "==> $*"; }

# The build would take these for settings of its own.
unset CONFIGURATION PLATFORM VERSION

export HOME=${HOME:-~} # A system service is not told of its home folder.
# A container may give its user none.
home=$(readlink -f "${BASH_SOURCE[0]%/*}/..")/.home
if [ ! -w "$HOME" ] && mkdir -p "$home" 2>/dev/null; then
  # Whoever has played in his keeps his game there, even if it can't be written now: an empty one would make it seem lost.
  if [ -r "$HOME/.local/share/Brindle" ]; then players_home=$HOME; else say "You have no writable home folder: $home takes its place"; fi
  export HOME=$home
fi

need_sdk() {
  local versions
  versions=$(dotnet --list-sdks 2>/dev/null) && [[ $'\n'$versions =~ $'\n'[1-9][0-9]\. ]] && return
  say "The game needs the .NET SDK 10. How to get it: https://dotnet.microsoft.com/download" >&2
  return 1
}

# On Debian and its relatives: installs the named packages that are missing.
need_packages() {
  command -v apt-get >/dev/null || return 0
  local missing=() package root=()
  for package in "$@"; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep 'ok installed' >/dev/null || missing+=("$package")
  done
  [ ${#missing[@]} -eq 0 ] && return
  say "Installing ${missing[*]}"
  [ "$(id -u)" = 0 ] || root=(sudo)
  # 100 may mean that one source is dead. The others can still serve.
  { "${root[@]}" apt-get update -qq || [ $? = 100 ]; } &&
    DEBIAN_FRONTEND=noninteractive "${root[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null && return
  say "That failed. Install them with this command as root, then try again: apt-get install ${missing[*]}" >&2
  return 1
}

has_screen() { [ "$(uname)" != Linux ] || [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ]; }

need_virtual_screen() {
  [ "$(uname)" = Linux ] || return 0
  need_packages $screen || return
  command -v xvfb-run >/dev/null && return
  say "There is no display, and xvfb-run for a virtual one is missing. Your system's package of Xvfb has it." >&2
  return 1
}

# Builds in silence, unless it fails.
# The projects stand in a row, one upon the other: more build processes would only cost their start.
build() {
  local output
  say "Building"
  output=$(dotnet build "$@" -maxCpuCount:1 -v quiet -nologo 2>&1) || { echo "$output" >&2; return 1; }
}
