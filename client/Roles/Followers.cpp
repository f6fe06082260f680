/*
 * Sets up to two followers around a unit and lets them die as its health falls. The constructor
 * turns the count into posts, adds a follower at each and keeps the thresholds in a list of their
 * own. A threshold belongs to the group, not to the follower made with it: loseTo finds which were
 * crossed, and killOne picks a random living victim for each.
 */
#include "client/Roles/Followers.h"

#include "base/Random.h"

namespace salient {
namespace {

constexpr int kStageOfOneFollower = 3;
constexpr int kStageOfTwoFollowers = 5;

struct Post {
    Vec2 position;
    int z = 0;
    /// The share of the unit's health below which one follower dies.
    double threshold = 0;
};

std::vector<Post> postsFor(int count, Occupation occupation) {
    if (count == 1) return {{{-25, -15}, 0, 0.5}};
    if (count == 2) return {{{-28, -15}, 2, 0.67}, {{-13, occupation == Occupation::Infantry ? 25 : 35}, -1, 0.33}};
    return {};
}

}  // namespace

int Followers::countFor(const Combatant& unit) {
    // A "plurality" of "0" rules followers out at every stage; a missing column does not.
    if (unit.isTacticsFight || (unit.p.has("plurality") && unit.p.text("plurality") == "0")) return 0;
    if (unit.jieDuan >= kStageOfTwoFollowers) return 2;
    return unit.jieDuan >= kStageOfOneFollower ? 1 : 0;
}

Followers::Followers(Node& unit, int count, std::string_view file, float scale, Occupation occupation) {
    for (const Post& post : postsFor(count, occupation)) {
        auto* follower = unit.add(std::make_unique<Follower>(file, scale, occupation), post.z);
        follower->setPosition(post.position);
        followTable_.emplace_back(follower);
        thresholds_.push_back(post.threshold);
    }
}

std::vector<Follower*> Followers::living() const {
    std::vector<Follower*> living;
    for (const auto& follower : followTable_) {
        // An entry can be empty, because a dead follower removes itself from the scene.
        if (follower && !follower->isDead()) living.push_back(follower.get());
    }
    return living;
}

bool Followers::loseTo(HpChange change) {
    bool crossed = false;
    for (const double threshold : thresholds_) {
        // With thresholds 0.67 and 0.33, a fall from 0.8 to 0.3 crosses both and kills two.
        // Starting exactly on a threshold counts as above it, and so does ending on it, so 0.67 to
        // 0.5 crosses but 0.8 to 0.67 does not. A heal crosses nothing. The result is true even
        // when nobody was left to die.
        if (change.before < threshold || change.after >= threshold) continue;
        killOne();
        crossed = true;
    }
    return crossed;
}

void Followers::killOne() {
    if (auto candidates = living(); !candidates.empty()) base::Random::cosmetics().pick(candidates)->followDead();
}

void Followers::killAll() {
    for (Follower* follower : living()) follower->followDead();
}

}  // namespace salient
