#pragma once

#include <map>

#include "client/Com/Engine.h"
#include "client/Layer/Campaign/StageView.h"
#include "engine/UI/Widget.h"

namespace salient {

class ModalLayer;
class SkeletonPlayer;

/// The chapters of one big chapter, as nodes on its map. A node shows how far its chapter has come, and leads to the
/// chapter's map or to its boss.
class ChapterMain : public Layer {
public:
    void show(int bigChapterID);
    /// Builds those nodes anew whose chapters have changed since they were shown.
    void update();

    /// The tutorial's target.
    const Node* firstNode() const { return map_->children().at(0); }

private:
    void buildNode(ui::Widget& node, const ChapterSummary& summary);
    void choose(SkeletonPlayer& figure, int chapter, const ChapterSummary& summary);
    void open(int chapter, const ChapterSummary& summary) const;

    int bigChapterID_ = 1;
    Ref<Node> map_;
    std::map<int, ChapterSummary> shown_;  ///< By the tags of their nodes.
    Ref<ModalLayer> veil_;                 ///< Takes every touch until the chosen chapter opens.
};

}  // namespace salient
