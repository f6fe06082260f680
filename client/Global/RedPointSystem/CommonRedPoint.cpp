/*
 * Holds the raised red points of the login as a set and announces a change only when the set
 * really changes, so raising one twice or removing an absent one stays silent.
 */
#include "client/Global/RedPointSystem/CommonRedPoint.h"

#include <set>

#include "client/Global/LoginState.h"
#include "client/Global/PlayerState.h"

namespace salient::CommonRedPoint {
namespace {

auto& points = LoginState::make<std::set<Type>>();

}  // namespace

void add(Type id) {
    if (points.insert(id).second) announceChange();
}

void remove(Type id) {
    if (points.erase(id) > 0) announceChange();
}

bool has(Type id) {
    return points.contains(id);
}

void removeGuild() {
    remove(Type::Guild);
    remove(Type::GoldWind);
}

}  // namespace salient::CommonRedPoint
