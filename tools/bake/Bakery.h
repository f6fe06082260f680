#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "tools/bake/Database.h"
#include "tools/bake/Sources.h"

namespace bake {

/// Gathers what the resource folder should hold, then brings it up to date. Steps fill it:
///
///     STEP(Notes) {
///         for (const Source& note : bakery.sources().list("notes", ".txt")) {
///             bakery.write(note.name, note.read(), note.origin);
///         }
///     }
///
/// Steps run in no particular order, and whenever any source has changed, so whatever is slow belongs in `make`.
class Bakery {
public:
    using Step = void (*)(Bakery&);
    using Maker = std::function<std::string()>;

    /// Runs every step. Throws if a source is malformed or a name is defined twice.
    explicit Bakery(const std::filesystem::path& contentFolder);

    const Sources& sources() const { return sources_; }
    const Database& templates() const { return templates_; }
    /// For the one step that adds to it before it writes it out.
    Database& templates() { return templates_; }

    /// Plans the file `name` with this content. `origin` says where it was defined, for messages.
    void write(const std::string& name, std::string content, const std::string& origin);
    /// Plans a file that is slow to make. `recipe` holds all that it depends on: `maker` runs, on any thread, only if
    /// the recipe differs from last time's.
    void make(const std::string& name, std::string_view recipe, const std::string& origin, Maker maker);
    /// Takes the name of an image that is packed into a sheet.
    void addFrame(const std::string& name, const std::string& origin);

    bool hasFile(std::string_view name) const;
    bool hasFrame(std::string_view name) const;
    /// The content of a planned file, which must exist.
    std::string read(std::string_view name) const;
    /// Where a planned file or image was defined.
    const std::string& originOf(std::string_view name) const;

    /// Makes what is missing or out of date in `folder` and removes what earlier runs made and no step plans any more.
    /// Returns the number of files made.
    int update(const std::filesystem::path& folder) const;
    /// Whether everything that `update` last left in `folder` is still there.
    static bool isIntact(const std::filesystem::path& folder);

    /// Used by `STEP`.
    static bool addStep(Step step);

private:
    struct Output {
        std::string digest;
        Maker maker;
    };

    void claim(const std::string& name, const std::string& origin);

    Sources sources_;
    Database templates_;
    std::map<std::string, Output, std::less<>> outputs_;
    std::map<std::string, std::string, std::less<>> origins_;  ///< Of files and frames alike.
};

}  // namespace bake

/// Defines a step of the bake; its body sees `bake::Bakery& bakery`.
#define STEP(name)                                                             \
    static void step##name(bake::Bakery& bakery);                              \
    static const bool kStep##name##Added = bake::Bakery::addStep(&step##name); \
    static void step##name(bake::Bakery& bakery)
