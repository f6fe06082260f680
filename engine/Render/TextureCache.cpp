/*
 * Keeps one texture per path and fills in pixels read on other threads. The reading thread touches
 * neither the map nor a texture; a timer polls the future each frame and hands over the result.
 * Loads are listed weakly, so that they can be waited for without being kept alive.
 */
#include "engine/Render/TextureCache.h"

#include <future>
#include <map>

#include "base/Error.h"
#include "engine/Files/Files.h"
#include "engine/Scene/Director.h"

namespace engine::TextureCache {
namespace {

/// Owned by the timer that watches it, so that it ends with the director.
struct Load {
    std::future<Texture::Pixels> pixels;
    Subscription watch;
};

std::map<std::filesystem::path, TexturePtr> textures;
std::vector<std::weak_ptr<Load>> loads;

std::filesystem::path locate(std::string_view file, const std::optional<std::filesystem::path>& found) {
    base::require(found, "{}: no such image", file);
    return *found;
}

}  // namespace

TexturePtr get(std::string_view file) {
    const std::filesystem::path path = locate(file, files::find(file));
    // Made before it is put in, so a file that throws leaves no entry.
    if (!textures.contains(path)) textures.emplace(path, std::make_shared<Texture>(path));
    return textures.at(path);
}

void loadAsync(Owner owner, std::string_view file, std::function<void()> loaded) {
    const auto load = std::make_shared<Load>();
    // The name is looked up here, but a missing file throws inside the task, so its error comes
    // out of the future like any other.
    load->pixels = std::async(std::launch::async, [name = std::string(file), found = files::find(file)] {
        return Texture::read(locate(name, found));
    });
    load->watch = Director::get().scheduler().eachFrame(
        Owner::none(), [load, owner, name = std::string(file), loaded = std::move(loaded)](float) {
            if (load->pixels.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
            // Cancelled first, so that the callback comes once.
            load->watch.cancel();
            base::guarded([&] {
                Texture::Pixels pixels = load->pixels.get();
                get(name)->setPixels(std::move(pixels));
            });
            if (loaded && owner.isAlive()) loaded();
        });
    std::erase_if(loads, [](const auto& other) { return other.expired(); });
    loads.push_back(load);
}

void finishLoads() {
    for (const auto& entry : std::exchange(loads, {})) {
        // A future whose result was taken is no longer valid and must not be waited for.
        if (const auto load = entry.lock(); load && load->pixels.valid()) load->pixels.wait();
    }
}

void releaseUnused() {
    for (const auto& [path, texture] : textures) {
        // One owner means the map alone; an `Upload` holds the texture weakly and does not count.
        if (texture.use_count() == 1) texture->releasePixels();
    }
}

void reset() {
    textures.clear();
}

}  // namespace engine::TextureCache
