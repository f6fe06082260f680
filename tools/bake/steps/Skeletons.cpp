/*
 * Makes one JSON file for each expanded skeleton, by a function that compiles it and has the
 * engine's own parser read the result before it is returned.
 */
#include "engine/Skeleton/SkeletonData.h"
#include "tools/bake/Bakery.h"
#include "tools/bake/skeleton/Compiler.h"

STEP(Skeletons) {
    for (const bake::SkeletonSource& source : bake::SkeletonSources::of(bakery.sources()).expand()) {
        bakery.make(source.name + ".json", source.body.dump(), source.file, [source] {
            const base::Json baked = bake::compileSkeleton(source);
            engine::SkeletonData::parse(baked);  // What the engine would refuse fails the bake.
            return baked.dump();
        });
    }
}
