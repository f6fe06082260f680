/*
 * Keeps typed settings as one JSON object in memory and writes the whole object out after a
 * change. Getters and setters go through `store()`, which loads the file on first use and again
 * once the writable folder differs from the one it was loaded for. Getters check the stored type
 * before they trust a value; setters leave comparing and saving to `Store`.
 */
#include "engine/Files/Preferences.h"

#include "base/Error.h"
#include "base/File.h"
#include "base/Json.h"
#include "engine/Files/Files.h"

namespace engine::preferences {
namespace {

namespace fs = std::filesystem;
using base::Json;

constexpr std::string_view kFileName = "preferences.json";
/// A float is stored as {"float": 2}, since JSON would not tell a whole one from an integer.
constexpr const char* kFloatMark = "float";

class Store {
public:
    explicit Store(const fs::path& folder) : folder_(folder) {
        // With no folder `file_` stays empty, which is what makes `save` do nothing.
        if (folder.empty()) return;
        file_ = folder / kFileName;
        if (std::error_code ignored; !fs::exists(file_, ignored)) return;

        auto stored = Json::tryParse(base::readFile(file_).value_or(""));
        // Valid JSON that is no object, such as an array, is set aside too, since there would be
        // no keys in it.
        if (stored && stored->isObject()) {
            values_ = std::move(*stored);
        } else {
            setFileAside();
        }
    }

    const fs::path& folder() const { return folder_; }
    const Json& operator[](std::string_view key) const { return values_[key]; }

    void set(std::string_view key, Json value) {
        // Setting the value a key already has costs no write to disk.
        if (values_[key] == value) return;
        values_.set(key, std::move(value));
        save();
    }

    void erase(std::string_view key) {
        if (!values_.contains(key)) return;
        values_.erase(key);
        save();
    }

private:
    void setFileAside() {
        std::error_code error;
        fs::path aside;
        // The empty path forces the first round, and the loop stops at the first free number: if
        // "preferences.json.unreadable-1" exists, the file becomes
        // "preferences.json.unreadable-2".
        for (int number = 1; aside.empty() || fs::exists(aside, error); ++number) {
            aside = fmt::format("{}.unreadable-{}", file_.string(), number);
        }
        fs::rename(file_, aside, error);
        if (error) {
            base::report("{} is unreadable and cannot be set aside, so nothing will be saved", file_.string());
            // Without a path `save` is idle, so the file that could not be moved is not
            // overwritten by the next change.
            file_.clear();
        } else {
            base::report("{} is unreadable and was set aside as {}", file_.string(), aside.string());
        }
    }

    // A full disk must not abort whatever the player was doing: the value still holds for this run.
    void save() const {
        if (!file_.empty()) base::guarded([&] { base::writeFile(file_, values_.dump()); });
    }

    fs::path folder_;
    fs::path file_;
    Json values_ = Json::object();
};

std::optional<Store> loaded;

Store& store() {
    // Replacing the store drops values that were held only in memory and ends references into the
    // old one. The getters therefore return copies.
    if (!loaded || loaded->folder() != files::writableFolder()) loaded.emplace(files::writableFolder());
    return *loaded;
}

}  // namespace

bool getBool(std::string_view key, bool fallback) {
    const Json& value = store()[key];
    return value.isBool() ? value.boolean() : fallback;
}

std::int64_t getInteger(std::string_view key, std::int64_t fallback) {
    const Json& value = store()[key];
    return value.isInteger() ? value.integer() : fallback;
}

double getFloat(std::string_view key, double fallback) {
    // A float sits in an object of its own, so after `setFloat` a call of `getInteger` for the
    // same key gives its fallback.
    const Json* value = store()[key].find(kFloatMark);
    return value && value->isNumber() ? value->number() : fallback;
}

std::string getString(std::string_view key, std::string_view fallback) {
    const Json& value = store()[key];
    return value.isText() ? value.text() : std::string(fallback);
}

void setBool(std::string_view key, bool value) {
    store().set(key, value);
}
void setInteger(std::string_view key, std::int64_t value) {
    store().set(key, value);
}
void setFloat(std::string_view key, double value) {
    store().set(key, Json::object({{kFloatMark, value}}));
}
void setString(std::string_view key, std::string_view value) {
    store().set(key, value);
}

bool contains(std::string_view key) {
    // The type does not matter here: this can be true for a key for which a getter of another type
    // still gives its fallback.
    return !store()[key].isNull();
}
void erase(std::string_view key) {
    store().erase(key);
}
void reload() {
    loaded.reset();
}

}  // namespace engine::preferences
