#pragma once

#include "client/Com/Engine.h"
#include "client/Layer/Campaign/StageView.h"
#include "engine/UI/Widget.h"

namespace salient {

class SkeletonPlayer;

/// The chapters of one big chapter, as nodes on its map. A node shows how far its chapter has come, and leads to the
/// chapter's map or to its boss.
class ChapterMain : public Layer {
public:
    /// Builds the nodes anew, from the stage records as they are now.
    void show(int bigChapterID);

    /// The tutorial's target.
    const Node* firstNode() const { return map_->children().at(0); }

private:
    void buildNode(ui::Widget& node);
    void choose(SkeletonPlayer& figure, int chapter, const ChapterSummary& summary);
    void open(int chapter, const ChapterSummary& summary) const;

    int bigChapterID_ = 1;
    Ref<Node> map_;
    Ref<Node> chosen_;  ///< The figure whose choice is being played: no other tap counts meanwhile.
};

}  // namespace salient
