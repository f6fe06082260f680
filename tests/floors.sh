#!/usr/bin/env bash
# Finds the includes that break the rules of docs/architecture.md: who may include whom.   usage: tests/floors.sh
set -euo pipefail
cd "$(dirname "$0")/.."

# Of lines like `base/Log.cpp:#include "base/Log.h"`, prints those that break a rule.
find_misplaced() {
  awk -F '[:"]' '
    BEGIN {
      may["base"] = " base "
      may["engine"] = " base engine "
      may["common"] = " base common "
      may["native"] = " base engine common native "
      may["server"] = " base common server "
      below = " base engine common native "
      count = split("Com Network Global Widget Effect Roles Scene Layer Test App", floors, " ")
      for (i = 1; i <= count; ++i) may["client/" floors[i]] = below = below "client/" floors[i] " "
      may["client/App"] = below "server "  # It starts the local server.
    }
    function floor_of(path, parts) {
      split(path, parts, "/")
      return parts[1] == "client" ? "client/" parts[2] : parts[1]
    }
    # Each family of older screens is a feature of its own.
    function feature_of(path, parts) {
      if (floor_of(path) != "client/Layer") return ""
      split(path, parts, "/")
      return parts[3] == "Legacy" ? "Legacy/" parts[4] : parts[3]
    }
    {
      here = feature_of($1)
      there = feature_of($3)
      sideways = here != there && (there ~ /^Legacy/ || (here != "" && there != "" && here !~ /^Legacy/))
      guarded = $3 == "client/Global/PlayerState.h" && floor_of($1) != "client/Global"
      if (sideways || guarded || index(may[floor_of($1)], " " floor_of($3) " ") == 0) print
    }'
}

# A search that finds nothing proves something only if it can find each kind of fault, and lets the rest pass.
faults='engine/A.cpp:#include "common/B.h"
server/A.cpp:#include "native/B.h"
client/Widget/A.h:#include "client/Scene/B.h"
client/Layer/Mail/A.cpp:#include "server/B.h"
client/Layer/Mail/A.cpp:#include "client/Layer/Task/B.h"
client/Layer/Mail/A.cpp:#include "client/Layer/Legacy/Shop/B.h"
client/Layer/Legacy/Mail/A.cpp:#include "client/Layer/Legacy/Shop/B.h"
client/App/A.cpp:#include "client/Layer/Legacy/Shop/B.h"
client/Layer/Mail/A.cpp:#include "client/Global/PlayerState.h"
client/App/A.cpp:#include "tools/B.h"
client/App/A.cpp:#include "B.h"'
sound='client/Global/A.cpp:#include "client/Global/PlayerState.h"
client/Layer/Mail/A.cpp:#include "client/Layer/Mail/B.h"
client/Layer/Legacy/Shop/A.cpp:#include "client/Layer/Legacy/Shop/B.h"
client/Layer/Legacy/Shop/A.cpp:#include "client/Layer/Mail/B.h"
client/Scene/A.cpp:#include "client/Widget/B.h"
client/App/A.cpp:#include "client/Layer/Mail/B.h"
client/App/A.cpp:#include "server/B.h"'
if [ "$(find_misplaced <<<"$faults"$'\n'"$sound")" != "$faults" ]; then
  echo "floors test: it no longer tells a misplaced include from a sound one" >&2
  exit 1
fi

includes=$(grep -rE '^\s*#\s*include\s*"' base engine common native server client)
misplaced=$(find_misplaced <<<"$includes")
if [ -n "$misplaced" ]; then
  printf 'These includes break the rules of docs/architecture.md:\n%s\n' "$misplaced" >&2
  exit 1
fi
