#pragma once

#include "client/Com/Engine.h"

namespace engine {
class Label;
class Skeleton;
}  // namespace engine

namespace salient {

/// A commander's rank, as the templates number it.
struct RankReached {
    int leaderTempID = 0;
    int jieDuan = 0;
};

/// The panel that celebrates a gain, for a popup host: light bursts open, and then a medal or any other picture shows
/// with a name, a title and a button that closes the host.
///
///     host->setCurrentBg(std::make_unique<UpLvSuccess>(), [panel] { panel->update(RankReached{120, 3}); });
class UpLvSuccess : public Node {
public:
    /// Celebrates a rank in a popup host of its own, which only the confirm button closes. The show begins in the next
    /// frame, so the panel can still be given a picture or a name.
    static UpLvSuccess* open(RankReached rank);

    UpLvSuccess();

    /// Starts the show, which ends with the rank's medal and name if one is given, and with the confirm button.
    void update(std::optional<RankReached> rank = {}, bool hasConfirm = true);

    /// Shows a picture in place of the medal. Its origin is the middle of the ground that it stands on.
    void addImgNode(std::unique_ptr<Node> picture);
    /// Puts a node where the confirm button stands, which stays away until the end of the show.
    void addBtnNode(std::unique_ptr<Node> node);
    /// The line below the picture, in place of the rank's name.
    void setName(std::string name);
    void setTitle(std::string title);

    /// What appears once the light has opened, and in it the name's line, for nodes that a caller adds.
    Node* bg() const { return bg_.get(); }
    engine::Label* pinjie_name() const { return name_.get(); }

private:
    void reveal(std::optional<RankReached> rank, bool hasConfirm);

    Ref<Node> panel_;
    Ref<Node> bg_;
    Ref<engine::Label> name_;
    Ref<engine::Skeleton> medal_;
    bool isNamed_ = false;
};

}  // namespace salient
