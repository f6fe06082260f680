#pragma once

#include <cstddef>
#include <memory_resource>

namespace engine {

/// Memory for small objects that every frame walks through, for the game's thread only. Objects of one size lie side by
/// side in about the order they were made. The heap would scatter them, and a large scene would wait for each.
std::pmr::memory_resource& pool();

/// A base for classes whose objects are made there.
struct Pooled {
    static void* operator new(std::size_t bytes) { return pool().allocate(bytes); }
    static void operator delete(void* object, std::size_t bytes) { pool().deallocate(object, bytes); }
};

}  // namespace engine
