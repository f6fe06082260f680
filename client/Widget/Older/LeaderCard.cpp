/*
 * Loads the portrait frame from its layout file, shifts the parts to the wanted place, and later
 * writes a leader's name, level, grade and stars into them by name.
 */
#include "client/Widget/Older/LeaderCard.h"

#include "client/Widget/Card/CardParts.h"
#include "client/Widget/Card/CardPictures.h"
#include "engine/Text/Label.h"

namespace salient {

LeaderCard::LeaderCard(Vec2 pos) {
    CardParts::adoptLayout(*this, "res/cards/LeaderCard.json");
    for (Node* part : children()) part->setPosition(part->position() + pos);
    auto* name = child<engine::Label>("leaderName");
    // The name gets the width up to the caption's left edge, so a long one shrinks instead of
    // running into it.
    name->shrinkToFit({child("leaderDes")->bounds().origin.x - name->x(), 0});
}

void LeaderCard::initData(const LeaderCardFill& fill) {
    child<engine::Label>("leaderName")->setText(fill.name);
    CardParts::setVisible(*this, {"leaderDes", "leaderLv"}, fill.lv.has_value());
    if (fill.lv) child<engine::Label>("leaderLv")->setText(std::to_string(*fill.lv));
    if (fill.starLv && CardPictures::isGrade(*fill.starLv)) {
        child<ui::Image>("starLv")->setImage(CardPictures::gradeIcon(*fill.starLv));
    }
    if (fill.star) CardParts::showStars(*this, "star", *fill.star);
}

}  // namespace salient
