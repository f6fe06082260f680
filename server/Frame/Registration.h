#pragma once

#include <functional>
#include <map>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "common/Protocol/Codec.h"
#include "server/Frame/Refusal.h"

namespace salient::server {

class Player;
class Visit;

/// A request's handler, its types erased.
struct Handler {
    std::string name;  ///< The request's class.
    /// Reads the field list and returns the members of the reply.
    std::function<base::Json(Visit&, const base::Json& fields)> serve;
    /// The field list of a request whose fields `fill` has set, for whoever sends requests without knowing them.
    base::Json (*write)(const std::function<void(reflect::Value)>& fill);
};
using Listener = std::function<void(Player&, const void* event)>;

namespace Registry {
void add(PackType type, const std::type_info& request, decltype(Handler::serve) serve, decltype(Handler::write) write);
void add(const std::type_info& event, Listener listener);

const std::map<PackType, Handler>& handlers();
const Handler* findHandler(PackType type);
bool hasHandler(std::string_view name);
const std::vector<Listener>& listeners(const std::type_info& event);

Player& playerOf(Visit& visit);
}  // namespace Registry

/// Enters a file's functions into the server's tables; their signatures say what each is for.
///
///     Reply f(Player&, const XRequest&)   serves a request of a player who is in the game
///     void  f(Player&, const XRequest&)   the same, when the reply has no fields
///     Reply f(Visit&, const XRequest&)    serves a request of the login road
///     void  f(Player&, const Event&)      hears of an event: any struct that somebody announces (see Events.h)
///
///     const Registration playerHandlers{buyStamina, resetPurchases};
///
/// Listeners of one event must not depend on their order.
struct Registration {
    template <class... Functions>
    explicit Registration(Functions... functions) {
        (add(functions), ...);
    }

private:
    template <class Result, class Context, class Message>
    static void add(Result (*function)(Context&, const Message&)) {
        if constexpr (std::is_base_of_v<Basepack, Message>) {
            Registry::add(
                Message::kType, typeid(Message),
                [function](Visit& visit, const base::Json& fields) { return serve(function, visit, fields); },
                write<Message>);
        } else {
            Registry::add(typeid(Message), [function](Player& player, const void* event) {
                function(player, *static_cast<const Message*>(event));
            });
        }
    }

    template <class Result, class Context, class Request>
    static base::Json serve(Result (*function)(Context&, const Request&), Visit& visit, const base::Json& fields) {
        using Reply = typename Request::Reply;
        static_assert(std::is_same_v<Result, std::conditional_t<std::is_same_v<Reply, ReplyRecord>, void, Reply>>,
                      "a handler returns its request's Reply, or nothing when that has no fields");
        Request request;
        refuseUnless(!readPack(fields, request));
        if constexpr (std::is_void_v<Result>) {
            function(contextOf<Context>(visit), request);
            return base::Json::object();
        } else {
            return toJson(function(contextOf<Context>(visit), request));
        }
    }

    template <class Request>
    static base::Json write(const std::function<void(reflect::Value)>& fill) {
        Request request;
        fill(reflect::valueOf(request));
        return getPack(request, 1);
    }

    template <class Context>
    static Context& contextOf(Visit& visit) {
        if constexpr (std::is_same_v<Context, Visit>) {
            return visit;
        } else {
            return Registry::playerOf(visit);
        }
    }
};

}  // namespace salient::server
