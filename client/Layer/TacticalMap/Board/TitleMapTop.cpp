#include "client/Layer/TacticalMap/Board/TitleMapTop.h"

#include <fmt/format.h>

#include "base/Random.h"
#include "engine/Render/Scenery.h"
#include "engine/Render/Sprite.h"

namespace salient {
namespace {

constexpr int kCloudShapes = 4;
/// A cloud's middle, below the upper edge of its cell.
constexpr float kCloudDrop = 20;
constexpr int kFlagZ = 300;

float liftSeconds() {
    return 0.1f * static_cast<float>(base::Random::cosmetics().between(1, 5));
}

}  // namespace

TitleMapTop::TitleMapTop(const Row& stage, const TitledConfig& config) : config_(config) {
    if (stage.text("greasyWeather") != "0") layClouds();
}

void TitleMapTop::layClouds() {
    Node* clouds = emplace<engine::Scenery>();
    // One column and one row more than the map has, to cover its ragged edges.
    for (int column = 0; column <= config_.SizWidth; ++column) {
        for (int row = 0; row <= config_.SizHeight; ++row) {
            const int shape = base::Random::cosmetics().between(1, kCloudShapes);
            Node* cloud = clouds->emplace<engine::Sprite>(fmt::format("zhanshu/yun0{}.png", shape));
            cloud->setPosition(config_.cornerOf({column, row}) +
                               Vec2{config_.TitledWidth / 2, config_.TitledHeight - kCloudDrop});
            const Tile tile = toTile({column, row});
            element_[{tile.x, tile.y}] = cloud;
        }
    }
}

void TitleMapTop::addSil(MapCell cell) {
    const Tile tile = toTile(cell);
    // Enemies are placed after the first clouds have lifted; one in plain sight needs no flag.
    if (!covers(tile) || silhouette_.contains({tile.x, tile.y})) return;
    Node* flag = add(std::make_unique<engine::Sprite>("zhanshu/yunxiaqizhi.png"), kFlagZ);
    flag->setPosition(config_.getTitleToPos(cell) + Vec2{0, config_.offsetY()});
    silhouette_[{tile.x, tile.y}] = flag;
}

void TitleMapTop::visible(std::span<const Tile> tiles) {
    for (const auto& [x, y] : tiles) {
        if (const auto cloud = element_.extract({x, y})) {
            const Action drift = act::moveBy(liftSeconds(), {config_.TitledWidth, 0}).eased(Ease::ExpoIn);
            cloud.mapped()->run(act::sequence({act::spawn({drift, act::fadeOut(liftSeconds())}), act::removeSelf()}));
        }
        if (const auto flag = silhouette_.extract({x, y})) flag.mapped()->removeFromParent();
    }
}

}  // namespace salient
