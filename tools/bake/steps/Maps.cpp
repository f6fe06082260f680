#include "tools/bake/Bakery.h"

STEP(Maps) {
    for (const bake::Source& file : bakery.sources().list("maps")) bakery.write(file.name, file.read(), file.origin);
}
