#pragma once

#include "client/Com/Engine.h"
#include "client/Layer/Campaign/StageView.h"
#include "engine/UI/Widget.h"

namespace salient {

/// The older map of a big chapter: a flag for each of its chapters, with a chest that fills with taxes. All stand as
/// the stages were when it opened.
class Chapter : public Layer {
public:
    explicit Chapter(int bigChapterID);

private:
    void buildPanel(ui::Widget& panel, const Row& chapter);

    int bigChapterID_;
    bool isCollecting_ = false;  ///< One chest is emptied at a time.
};

}  // namespace salient
