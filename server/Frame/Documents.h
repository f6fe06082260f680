#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "common/Protocol/Codec.h"

namespace salient::server {

class Store;

/// The stored state of one owner during one request: each document is read when first asked for, and written back by
/// `save` if it changed. Dropping this object drops the changes.
class Documents {
public:
    Documents(Store& store, Id owner) : store_(store), owner_(owner) {}

    /// The document of a struct with FIELDS and a `kKey`; default-constructed when nothing is stored yet.
    template <class State>
    State& get() {
        if (void* state = find(State::kKey, typeid(State))) return *static_cast<State*>(state);
        auto state = std::make_shared<State>();
        load(State::kKey, typeid(State), state, reflect::valueOf(*state));
        return *state;
    }

    /// Reads a document into an object that outlives this one.
    template <class State>
    void bind(std::string_view key, State& state) {
        load(key, typeid(State), nullptr, reflect::valueOf(state));
    }

    void save();

private:
    struct Document {
        std::string key;
        const std::type_info* type;
        std::shared_ptr<void> owned;
        reflect::Value value;
        std::string stored;
    };

    void* find(std::string_view key, const std::type_info& type) const;
    void load(std::string_view key, const std::type_info& type, std::shared_ptr<void> owned, reflect::Value value);

    Store& store_;
    Id owner_;
    std::vector<Document> documents_;
};

}  // namespace salient::server
