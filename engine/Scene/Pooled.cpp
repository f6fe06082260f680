#include "engine/Scene/Pooled.h"

#include "engine/Scene/Pool.h"

namespace engine {

std::pmr::memory_resource& pool() {
#ifdef __SANITIZE_ADDRESS__
    // The sanitizer can guard only what comes straight from the heap.
    return *std::pmr::new_delete_resource();
#else
    // Never destroyed, since a static may hold an object of it.
    static auto& memory = *new Pool;
    return memory;
#endif
}

}  // namespace engine
