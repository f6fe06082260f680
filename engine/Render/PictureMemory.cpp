#include "engine/Render/PictureMemory.h"

#include <malloc.h>

namespace engine::PictureMemory {
namespace {

constexpr std::size_t kLargePicture = 1900 << 10;
/// More than the pictures of one scene, so that the heap does not shrink between two.
constexpr int kSpareHeap = 32 << 20;

}  // namespace

void tune() {
    mallopt(M_MMAP_THRESHOLD, kLargePicture);
    mallopt(M_TRIM_THRESHOLD, kSpareHeap);
}

void expect(std::size_t bytes) {
    if (bytes >= kLargePicture) malloc_trim(0);
}

}  // namespace engine::PictureMemory
