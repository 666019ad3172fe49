# Sourced by ./play, ./test and ./bench: installs what a plain Debian machine lacks.

say() { printf '%s\n' "$*" >&2; }

as_root() {
  if [ "$(id -u)" = 0 ]; then "$@"; else sudo "$@"; fi
}

# machine_needs PACKAGE... : installs those that are missing; says what failed and goes on.
machine_needs() {
  command -v apt-get >/dev/null && command -v dpkg-query >/dev/null || {
    [ "$(uname -s)" != Linux ] || say "This is no Debian machine: install the counterparts of $* yourself."
    return 0
  }
  local missing=() package installed
  installed=$(dpkg-query -W -f '${db:Status-Abbrev}${Package} ' "$@" 2>/dev/null) || true       # where one is missing
  for package in "$@"; do
    [[ $installed == *"ii $package "* ]] || missing+=("$package")
  done
  [ ${#missing[@]} -gt 0 ] || return 0

  say "Installing ${missing[*]}"
  if [ "$(id -u)" != 0 ] && ! command -v sudo >/dev/null; then
    say "That needs root and there is no sudo. As root: apt-get install ${missing[*]}"
    return 0
  fi
  as_root apt-get update -qq >/dev/null 2>&1 || true                      # another one may be at it
  as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null 2>&1 && return 0
  for package in "${missing[@]}"; do
    as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "$package" >/dev/null 2>&1 ||
      say "Could not install $package. Try: apt-get install $package"
  done
}

machine_has_dotnet() {
  if ! dotnet --list-sdks 2>/dev/null | grep -q '^10\.'; then
    say "The .NET 10 SDK is missing: install it, then run this again."
    exit 1
  fi
}

# in_turn COMMAND... : builds of one checkout write the same files, so one waits for the other.
# The compiler runs too shortly to be compiled again, and is compiled sooner without what protects a program from others.
in_turn() {
  set -- env DOTNET_TC_CallCountThreshold=1000 DOTNET_EnableWriteXorExecute=0 "$@"
  command -v flock >/dev/null || { "$@"; return; }
  mkdir -p build
  flock -n build/turn true || { say "Something else is being built here: waiting for it." 2>/dev/tty; } 2>/dev/null || true
  flock -o build/turn "$@"
}

# machine_tells_faults OUTPUT: why a build failed. A fault in a schema file takes classes away; that they are missed says nothing more.
machine_tells_faults() {
  local faults
  faults=$(grep -F ': error SCHEMA' <<<"$1") || faults=$(grep -F ': error' <<<"$1") || faults=
  if [ "$faults" ]; then sort -u <<<"$faults"; else tail -n 20 <<<"$1"; fi
  say "The build failed."
}

# on_virtual_screen COMMAND... : ends as the command does. The server itself picks a free number and says when it is ready,
# so that several runs never wait for each other. Without the package the command finds the screen that there is, or none.
on_virtual_screen() {
  command -v Xvfb >/dev/null || { "$@"; return; }
  local screen number display status
  exec {number}< <(exec Xvfb -displayfd 1 -screen 0 "${VIRTUAL_SCREEN:-1366x768}x24" -nolisten tcp 2>/dev/null)
  screen=$!
  trap 'kill '"$screen"' 2>/dev/null' EXIT
  if ! read -r -t 60 display <&"$number"; then
    say "The virtual screen did not start."
    return 1
  fi
  DISPLAY=:$display "$@"
  status=$?
  kill "$screen" 2>/dev/null
  wait "$screen" 2>/dev/null
  return "$status"
}

SCREEN_PACKAGES="xvfb libgl1 libgl1-mesa-dri libglx-mesa0 libx11-6 libxext6 libxrandr2 libxcursor1 libxi6 libxfixes3"
CONTENT_PACKAGES="fonts-noto-cjk fonts-noto-color-emoji flare-game"

export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1
export DOTNET_TieredPGO=0                                                # the compiler needs a third less time without it
