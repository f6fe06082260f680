// The one place that includes the JSON library, whose header is slow to compile.

#include <nlohmann/json.hpp>

#include "base/Error.h"
#include "base/Json.h"

namespace base {

/// Builds a value from the parser's events, whose names and signatures are the library's.
class Json::Builder {
public:
    // Runs the parser, which calls the methods below and stops as soon as one returns false. The
    // finished value is moved out, so a builder serves for one text.
    std::optional<Json> build(std::string_view text, bool allowComments) {
        const auto format = nlohmann::json::input_format_t::json;
        if (!nlohmann::json::sax_parse(text, this, format, /*strict=*/true, allowComments)) return std::nullopt;
        return std::move(root_);
    }
    const std::string& error() const { return error_; }

    bool null() { return place({}); }
    bool boolean(bool value) { return place(value); }
    bool number_integer(std::int64_t value) { return place(value); }
    bool number_unsigned(std::uint64_t value) {
        // A number too large for a signed 64-bit integer, from 9223372036854775808 on, is kept as
        // a real and may lose its last digits.
        return std::in_range<std::int64_t>(value) ? place(value) : place(static_cast<double>(value));
    }
    bool number_float(double value, const std::string&) { return place(value); }
    bool string(std::string& value) { return place(std::move(value)); }
    bool binary(nlohmann::json::binary_t&) { return false; }
    bool start_object(std::size_t) { return open(object()); }
    bool start_array(std::size_t) { return open(array()); }
    bool end_object() { return close(); }
    bool end_array() { return close(); }
    bool key(std::string& name) {
        // Adds the member with a null value; the event that follows fills it in through nextPlace.
        open_.back()->members_.push_back({std::move(name), {}});
        return true;
    }
    bool parse_error(std::size_t, const std::string&, const std::exception& exception) {
        const std::string_view message = exception.what();
        error_ = message.substr(message.find("] ") + 2);  // without the library's error number
        return false;
    }

private:
    // Where the next value belongs: the root if nothing is open, a new item at the end of an open
    // list, or the member that key has just added.
    Json& nextPlace() {
        if (open_.empty()) return root_;
        Json& parent = *open_.back();
        return parent.isArray() ? parent.items_.emplace_back() : parent.members_.back().value;
    }
    bool place(Json value) {
        nextPlace() = std::move(value);
        return true;
    }
    bool open(Json container) {
        // Checked before a place is made. With 64 containers open, the next one is refused.
        if (std::ssize(open_) >= kMaxDepth) {
            error_ = "nested too deep";
            return false;
        }
        // The container is stored in its parent first and then pointed to there, so later values
        // go straight into the final tree.
        open_.push_back(&(nextPlace() = std::move(container)));
        return true;
    }
    bool close() {
        open_.pop_back();
        return true;
    }

    Json root_;
    // The containers being filled, outermost first. The pointers stay valid because a parent gains
    // no further item or member until its open child is closed.
    std::vector<Json*> open_;
    std::string error_;
};

std::optional<Json> Json::tryParse(std::string_view text) {
    // The reason for a failure is dropped with the builder; the caller learns only that there is
    // no value.
    return Builder().build(text, /*allowComments=*/false);
}

Json Json::parse(std::string_view text, std::string_view source) {
    Builder builder;
    std::optional<Json> value = builder.build(text, /*allowComments=*/true);
    // Must come before the value is taken out, as it throws when there is none.
    require(value, "{}: {}", source, builder.error());
    return std::move(*value);
}

}  // namespace base
