/*
 * Writes the bakery's templates, serialised, under the name default.jpg.
 */
#include "tools/bake/Bakery.h"

STEP(Templates) {
    bakery.write("default.jpg", bakery.templates().serialise(), "templates");
}
