#pragma once

#include <malloc.h>

namespace engine {

/// Lets the allocator keep some megabytes that were freed, instead of returning them to the system at once. Saving and
/// uploading need large buffers again and again, and faulting their pages in anew takes a quarter of their time.
inline void KeepFreedMemory() {
    mallopt(M_MMAP_THRESHOLD, 4 << 20);
    mallopt(M_TRIM_THRESHOLD, 16 << 20);
}

} // namespace engine
