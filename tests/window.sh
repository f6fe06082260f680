#!/usr/bin/env bash
# Plays the real window on an X server of its own: a mouse click logs in, also in a window stretched out of shape,
# and SIGTERM ends the game cleanly.   usage: tests/window.sh GAME
set -euo pipefail
game=$1
patience=240 # seconds; only a failure waits that long

work=$(mktemp -d)
trap 'kill $(jobs -p) 2>/dev/null || true; wait; rm -rf "$work"' EXIT

fail() {
  echo "window test: $*" >&2
  exit 1
}

# await PID WHAT COMMAND... repeats the command until it succeeds, for as long as that process lives.
await() {
  local pid=$1 what=$2 deadline=$((SECONDS + patience))
  shift 2
  until "$@"; do
    kill -0 "$pid" 2>/dev/null || fail "the program ended before $what"
    [ $SECONDS -lt $deadline ] || fail "waited in vain for $what"
    sleep 0.2
  done
}

find_window() {
  window=$(xdotool search --onlyvisible --name '^Salient$')
}

# Reads a copy of the save, since a reader's lock could fail the server's writing.
count_accounts() {
  rm -f "$work"/server.db*
  cp "$work"/home/server.db* "$work" && sqlite3 "$work/server.db" 'SELECT COUNT(*) FROM identities'
}

# Nothing tells when the start screen is up, so the click is repeated.
click_logs_in() {
  xdotool mousemove --window "$window" "$1" "$2" click 1
  [ "$(count_accounts 2>/dev/null)" = 1 ]
}

Xvfb -displayfd 3 -screen 0 1280x720x24 -nolisten tcp -noreset 3>"$work/display" &
await $! "the X server's start" grep -q . "$work/display"
DISPLAY=:$(<"$work/display")
export DISPLAY SDL_VIDEODRIVER=x11 SDL_AUDIODRIVER=dummy

# With a frame limit, here out of reach, a reported error fails the run.
"$game" --home "$work/home" --size 480x320 --frames 1000000 &
pid=$!
await $pid "the window" find_window

# The picture now lies in the middle, between bars 160 high. The point is on the login button only if clicks are
# scaled, turned upright and moved as the picture is.
xdotool windowsize "$window" 480 640
await $pid "the account in the server's save" click_logs_in 240 437

kill -TERM $pid
wait $pid || fail "the game ended with status $?"
