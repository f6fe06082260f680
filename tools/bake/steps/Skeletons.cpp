#include "tools/bake/Bakery.h"
#include "tools/bake/skeleton/Compiler.h"

STEP(Skeletons) {
    for (const bake::SkeletonSource& source : bake::SkeletonSources::of(bakery.sources()).expand()) {
        bakery.make(source.name + ".json", source.body.dump(), source.file,
                    [source] { return bake::compileSkeleton(source).dump(); });
    }
}
