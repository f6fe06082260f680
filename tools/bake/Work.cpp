/*
 * Hands out indexes from one shared counter to several threads, the calling one included, until
 * they run out. A failure is stored under its own index, so which error is thrown does not depend
 * on timing.
 */
#include "tools/bake/Work.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <thread>
#include <vector>

namespace bake {

void inParallel(std::size_t count, const std::function<void(std::size_t)>& work) {
    std::vector<std::exception_ptr> errors(count);
    std::atomic<std::size_t> next = 0;
    const auto drain = [&] {
        for (std::size_t index = next++; index < count; index = next++) {
            try {
                work(index);
            } catch (...) {
                errors[index] = std::current_exception();
            }
        }
    };
    {
        // The threads are joined where this block ends, so the errors read below are complete.
        const std::size_t threads = std::min<std::size_t>(count, std::thread::hardware_concurrency());
        std::vector<std::jthread> others;
        for (std::size_t started = 1; started < threads; ++started) others.emplace_back(drain);
        drain();
    }
    for (const auto& error : errors) {
        if (error) std::rethrow_exception(error);
    }
}

}  // namespace bake
