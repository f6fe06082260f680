#!/usr/bin/env bash
# Two clients play in one guild on one server: what one does shows on the other's open screen.
# usage: tests/two_clients.sh SERVER DRIVER
set -euo pipefail
server=$1 driver=$2
scripts=$(cd "$(dirname "$0")/two_clients" && pwd)
work=$(mktemp -d)
trap 'kill $(jobs -p) 2>/dev/null || true; wait; rm -rf "$work"' EXIT

"$server" --port 0 --save "$work/server.db" --seed 1 --account veteran --account comrade >"$work/address" &
for ((i = 0; i < 600; i++)); do
  address=$(sed -n 's/^Play with --server //p' "$work/address")
  [ -n "$address" ] && break
  sleep 0.2
done

# play PLAYER SCRIPT
play() {
  "$driver" --server "$address" --home "$work/$1" --shots "$work" "$scripts/$2.drive"
}

# await PICTURE, which the comrade takes and plays on
await() {
  until [ -f "$work/$1" ]; do
    kill -0 $comrade || { echo "the comrade ended early" >&2; exit 1; }
    sleep 0.2
  done
}

play leader found
play comrade apply &
comrade=$!
await applied.png
play leader accept
wait $comrade
play comrade member &
comrade=$!
await worshipped.png
play leader lead
wait $comrade
