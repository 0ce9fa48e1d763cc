# Sourced by play and test: makes sure that this machine has what the game needs, and says what it does.

say() { echo "==> $*"; }

need_sdk() {
  command -v dotnet >/dev/null && dotnet --list-sdks | grep -q '^1[0-9]\.' && return
  echo "The game needs the .NET SDK 10. Get it from https://dotnet.microsoft.com/download, or on Debian with: apt-get install dotnet-sdk-10.0" >&2
  exit 1
}

# On Debian and its relatives: installs the named packages that are missing.
need_packages() {
  command -v dpkg-query >/dev/null || return 0
  local missing=() package
  for package in "$@"; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
  done
  [ ${#missing[@]} -eq 0 ] && return
  say "Installing ${missing[*]}"
  local root=()
  [ "$(id -u)" = 0 ] || root=(sudo)
  "${root[@]}" apt-get update -qq
  DEBIAN_FRONTEND=noninteractive "${root[@]}" apt-get install -y -qq "${missing[@]}" >/dev/null
}

graphics="libgl1 libgl1-mesa-dri libx11-6 libxrandr2 libxinerama1 libxcursor1 libxi6"
screen="xvfb"
