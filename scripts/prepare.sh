# Shared by the commands in the project's root: gives the machine what it lacks, or says what that is.

root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1

say() { echo "$*" >&2; }

is_linux() { [ "$(uname)" = Linux ]; }

# install WHAT PACKAGE...: with the names that Debian and Ubuntu use. Fails where that can't be done.
install() {
  local what=$1 as_root=()
  shift
  if [ "$(id -u)" != 0 ]; then
    as_root=(sudo)
    [ -t 0 ] || as_root+=(-n)
  fi
  if command -v apt-get >/dev/null; then
    say "Installing $what ($*)."
    "${as_root[@]}" apt-get update -qq >&2 || true
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "$@" >/dev/null && return
  fi
  say "This machine lacks $what. On Debian and Ubuntu that is: apt-get install $*"
  return 1
}

has_libraries() {
  local known
  known=$(PATH=$PATH:/sbin:/usr/sbin ldconfig -p 2>/dev/null) || return 0
  for library in "$@"; do [[ $known == *"$library"* ]] || return 1; done
}

need_dotnet() {
  [[ $(dotnet --list-sdks 2>/dev/null) =~ (^|$'\n')[1-9][0-9]\. ]] && return
  say "Lantern Drift is built with the .NET SDK 10. Get it from https://dotnet.microsoft.com/download and try again."
  exit 1
}

need_fonts() {
  is_linux || return 0
  command -v fc-list >/dev/null || install "the font library" fontconfig || exit 1
  [ -n "$(fc-list :lang=zh family)" ] || install "a font with Chinese characters" fonts-noto-cjk || say "Going on without it."
}

# The game makes do with any font, but the tests measure texts in the one that it prefers.
need_preferred_font() {
  is_linux || return 0
  need_fonts
  [ -n "$(fc-list "Noto Sans CJK SC" family)" ] || install "the font Noto Sans CJK" fonts-noto-cjk || exit 1
}

need_graphics() {
  is_linux || return 0
  has_libraries libGL.so.1 libX11.so.6 libXcursor.so.1 libXi.so.6 libXinerama.so.1 libXrandr.so.2 ||
    install "the libraries for a window" libgl1 libglx-mesa0 libgl1-mesa-dri \
      libx11-6 libxcursor1 libxi6 libxinerama1 libxrandr2 || exit 1
}

has_display() { ! is_linux || [ -n "${DISPLAY:-}" ]; }

# The screen has a session of its own: Ctrl+C would otherwise end it first, and take the game with it before that has saved.
open_virtual_screen() {
  { command -v Xvfb && command -v xauth; } >/dev/null ||
    install "a virtual screen" xvfb xauth libglx-mesa0 libgl1-mesa-dri || exit 1
  local key number
  key=$(mcookie)
  XAUTHORITY=$(mktemp)
  export XAUTHORITY
  xauth -q <<<"add :0 . $key"
  exec 3< <(exec setsid Xvfb -displayfd 3 -screen 0 1920x1080x24 -nolisten tcp -noreset -auth "$XAUTHORITY" 3>&1 &>/dev/null)
  virtual_screen=$!
  trap 'kill "$virtual_screen" 2>/dev/null || true; rm -f "$XAUTHORITY"' EXIT
  read -r number <&3 || { say "The virtual screen (Xvfb) doesn't start."; exit 1; }
  xauth -q <<<"add :$number . $key"
  export DISPLAY=:$number
}

# Runs a command to its end. Ctrl+C, a request to end and the end of the terminal are handed on to it.
follow() {
  "$@" &
  followed=$!
  trap 'kill "$followed" 2>/dev/null || true' INT TERM
  trap 'kill -HUP "$followed" 2>/dev/null || true' HUP
  while kill -0 "$followed" 2>/dev/null; do wait "$followed" || true; done
  wait "$followed"
}

# Runs the game on the display, or on a virtual screen where there is none.
on_a_screen() {
  need_graphics
  has_display || open_virtual_screen
  follow "$@"
}

# build_game [CONFIGURATION FOLDER]: sets $game to the command that starts the game.
build_game() {
  local configuration=${1:-Release} folder=$root/artifacts/${2:-game}
  game=(dotnet "$folder/LanternDrift.dll")
  is_built "$folder" && return

  say "Building the game."
  mkdir -p "$folder"

  # Whoever starts the game again meanwhile, since nothing shows yet, waits for the same build. Two at once would both fail.
  # Some systems and network drives know no such lock, and build all the same.
  exec 4>"$folder/lock"
  flock 4 2>/dev/null || true
  if ! is_built "$folder"; then
    touch "$folder/building"
    dotnet publish "$root/client" --configuration "$configuration" --output "$folder" --verbosity quiet >&2 4>&- || exit 1
    mv "$folder/building" "$folder/built"
  fi
  exec 4>&-
}

# Asking the build takes seconds, so it is asked only after a change.
is_built() {
  [ -f "$1/built" ] && [ -z "$(cd "$root" && find ./*.props engine protocol records battle-library server client \
    \( -name bin -o -name obj \) -prune -o -type f -newer "$1/built" -print -quit)" ]
}
