#!/usr/bin/env bash
# Writes a C++ file that tells the baker which layouts each of the client's sources opens, which widgets it looks for, and
# which nodes it names itself. A look-up in a node that the source is given is marked, `find(/*given*/ "name")`, and is
# left out.                        usage: widget-uses.sh SOURCE_FOLDER OUTPUT
set -euo pipefail
cd "$1"
{
  echo '#include "tools/bake/WidgetUses.h"'
  echo 'const std::string_view bake::kWidgetUses = R"uses('
  grep -roE --include='*.cpp' --include='*.h' -e '"[^" ]+\.json"' -e '(find|child)(<[^>()]*>)?\("[^"]+"\)' \
    -e '(setName\((fmt::format\()?|name = )"[^"]+"' client |
    sed -E 's/\.(cpp|h):/ /; s/ (find|child)[^"]*/ finds /; s/ (setName|name =)[^"]*/ names /
            s/ "(res\/)?([^"]+\.json)"/ opens \2/; s/"\)?//g' | LC_ALL=C sort -u
  echo ')uses";'
} >"$2.new"
cmp -s "$2.new" "$2" || cp "$2.new" "$2"
rm "$2.new"
