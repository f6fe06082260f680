/*
 * Checks that the images, sounds and tilesets named inside skeletons, particle effects and maps
 * exist. Each contract walks through one kind of file and reports a missing name together with the
 * file that asks for it.
 */
#include <filesystem>
#include <pugixml.hpp>

#include "tools/bake/Contract.h"

CONTRACT(Skeletons) {
    for (const auto& [file, skeleton] : content.skeletons()) {
        for (const base::Json& image : skeleton["images"].items()) {
            content.expect(content.hasImage(image.text()), "{} shows the missing image {}", file, image.text());
        }
        for (const auto& [name, animation] : skeleton["animations"].members()) {
            for (const base::Json& event : animation["events"].items()) {
                // Item 1 of an event is its kind and item 2 its argument. For a sound that is a
                // path without folder and ending: hit needs sound/hit.mp3.
                const std::string& sound = event.at(2).text();
                if (event.at(1).text() != "sound" || sound.empty()) continue;
                content.expect(content.hasFile("sound/" + sound + ".mp3"), "{} plays the missing sound {}", file,
                               sound);
            }
        }
    }
}

CONTRACT(Particles) {
    for (const bake::Source& file : content.sources().list("particles", ".json")) {
        const base::Json effects = base::Json::parse(file.read(), file.origin);
        for (const auto& [name, settings] : effects.members()) {
            // An effect that names no image needs none.
            const std::string image = settings["image"].textOr("");
            content.expect(image.empty() || content.hasImage(image), "{}: {} shows the missing image {}", file.origin,
                           name, image);
        }
    }
}

CONTRACT(Tilesets) {
    for (const bake::Source& file : content.sources().list("maps")) {
        pugi::xml_document document;
        document.load_string(file.read().c_str());
        for (const auto& source : document.select_nodes("//image/@source | //tileset/@source")) {
            // Sources are relative to the file that names them: in maps/one.tmx, ../tiles/a.png
            // means tiles/a.png. Without the normal form the name would keep its dots and match
            // nothing.
            const auto path = std::filesystem::path(file.name).parent_path() / source.attribute().value();
            const std::string name = path.lexically_normal().generic_string();
            // A source may be a picture or another file, such as a tileset, so either lookup will
            // do.
            content.expect(content.hasImage(name) || content.hasFile(name), "{} needs the missing {}", file.origin,
                           name);
        }
    }
}
