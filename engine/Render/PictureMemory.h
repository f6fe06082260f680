#pragma once

#include <cstddef>

/// Tells the C library how to keep pictures, which come and go by the megabyte with every change of scene. Memory that
/// is fresh from the system takes several times as long to fill as memory that is used again. So ordinary pictures
/// share the heap, and only those that are too large for the holes in it get memory of their own.
namespace engine::PictureMemory {

void tune();
/// To be called before a picture is read. For a large one it gives the heap's holes back, which would lie idle.
void expect(std::size_t bytes);

}  // namespace engine::PictureMemory
