/*
 * Lists the bag's skill books in a sideways-scrolling panel and sends a use request for the tapped
 * one. booksOfBag() makes the cards, SkillBooks lays them out and calls back after a tap, and
 * StudySkill shrinks away on that call before leave() hides it and tells the host. An empty panel
 * gets a back button of its own; otherwise the top bar's button is borrowed, so the running scene
 * must then have a HeadBar.
 */
#include "client/Layer/Legacy/Troop/StudySkill.h"

#include <algorithm>

#include "client/Com/Routes/Bars.h"
#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Older/GoodsCard.h"
#include "client/Widget/Older/ListView.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"

namespace salient {
namespace {

constexpr int kSkillBook = 1;  ///< The `childType` of `SpecialTemp`.
constexpr const char* kBookTable = "SpecialTemp";
constexpr Size kBookPanel{705, 266};
constexpr Size kBookList{657, 226};
constexpr Size kBookColumn{105, 226};
constexpr int kBooksPerColumn = 2;
constexpr Vec2 kBookPlace{52, 56};
constexpr Size kBackSize{64, 64};
constexpr Vec2 kBackPlace{20, 472};  // It is lower on a wide screen, where the top bar would cover it.
constexpr float kTopBarHeight = 80;
constexpr float kStudySeconds = 0.2f;

std::vector<std::unique_ptr<Node>> booksOfBag() {
    std::vector<std::unique_ptr<Node>> books;
    for (const BagGoodsSnap& place : PlayerInfo::getBagItemByType(Constant::GoodsType::SPECIAL)) {
        const Row* item = DataManager::getDataItem(kBookTable, "tempID", place.snap->goodsTempID);
        // Bag places with a count of 0, goods without a row in SpecialTemp and special goods of
        // another childType are left out.
        if (place.count == 0 || !item || item->integer("childType") != kSkillBook) continue;
        auto book = std::make_unique<GoodsCard>(
            GoodsCardDesc{.type = GoodsCardDesc::Form::NameAndCount, .pos = kBookPlace, .tableName = kBookTable});
        book->count = place.snap->goodsCount;
        book->resetData(place.snap->goodsTempID);
        // The list takes the taps, so the card's background must not catch them first.
        book->bigBack()->setTouchEnabled(false);
        books.push_back(std::move(book));
    }
    return books;
}

}  // namespace

SkillBooks::SkillBooks(Id soldierID, std::function<void()> onStudied) {
    setSize(kBookPanel);
    add(Sprite::create({.img = "kit/panel_steel.png", .sc9 = true, .size = kBookPanel}));
    std::vector<std::unique_ptr<Node>> books = booksOfBag();
    // Read before setAdapter(), which gets the vector moved into it.
    isEmpty_ = books.empty();
    if (isEmpty_) add(Label::create({.text = "无可选技能书", .fontSize = 30}));
    auto* list = emplace<ListView>(ListViewOptions{.size = kBookList, .position = -Vec2{kBookList.center()}});
    list->setAdapter({.array = std::move(books),
                      .size = kBookColumn,
                      .gridCount = kBooksPerColumn,
                      .direction = ui::Direction::Horizontal});
    // Only the end of a touch counts, so one tap sends one request. onStudied runs straight after
    // sending, without waiting for a reply.
    list->setTap([=, onStudied = std::move(onStudied)](ui::Panel& touched, ui::TouchPhase phase, int) {
        if (phase != ui::TouchPhase::Ended) return;
        NetworkManager::sendPack(UseGoodsRequest{.slotNum = UseGoodsRequest::kAnySlot,
                                                 .goodsTempID = touched.children().front()->as<GoodsCard>()->cardID(),
                                                 .soldierID = soldierID,
                                                 .leaderID = Id{},
                                                 .number = 1});
        onStudied();
    });
}

StudySkill::StudySkill(Id soldierID) {
    auto* books = emplace<SkillBooks>(soldierID, [this] {
        run(act::sequence({act::scaleTo(kStudySeconds, 0), act::call([this] { leave(); })}));
    });
    books->setPosition(VisibleRect::center());
    if (books->isEmpty()) {
        // The highest offset that keeps the 64 high button below the 80 high bar: a visible height
        // of 640 gives 496, so 472 stands, while 600 gives 456 and lowers the button.
        const float highest = VisibleRect::top().y - VisibleRect::bottom().y - kTopBarHeight - kBackSize.height;
        add(Button::create({.img = {"tongyong/back.png"},
                            .size = kBackSize,
                            .pos = VisibleRect::leftBottom() + Vec2{kBackPlace.x, std::min(kBackPlace.y, highest)},
                            .ap = AnchorPoint::LeftBot,
                            .name = "back"}))
            ->onTap([this] { leave(); });
    } else {
        auto* bar = runningScene().child<HeadBar>(HeadBar::kTag);
        bar->useBackBtn();
        // The button belongs to the bar and can outlive this layer, hence the Ref that is checked
        // at the tap.
        bar->backBtn()->onTap([self = Ref(this)] {
            if (self) self->leave();
        });
    }
}

// Nothing may follow onClose_ here, since the host may remove the layer within it.
void StudySkill::leave() {
    setVisible(false);
    onClose_();
}

}  // namespace salient
