#include "client/Global/RedPointSystem/CommonRedPoint.h"

#include <set>

#include "client/Global/LoginState.h"

namespace salient::CommonRedPoint {
namespace {

auto& points = LoginState::make<std::set<Type>>();

}  // namespace

void add(Type id) {
    points.insert(id);
}

void remove(Type id) {
    points.erase(id);
}

bool has(Type id) {
    return points.contains(id);
}

void removeGuild() {
    remove(Type::Guild);
    remove(Type::GoldWind);
}

}  // namespace salient::CommonRedPoint
