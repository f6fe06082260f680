#pragma once

#include <functional>
#include <vector>

#include "client/Layer/Guild/GuildPanel.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The bosses that the guild fights together. It asks for them whenever it comes on stage, also after a battle.
class GuildCopyLayer : public GuildPanel {
public:
    using CloseCallBack = std::function<void(bool isReset, int lastGongXianPoint)>;

    GuildCopyLayer(int guildLevel, std::vector<MemberSnap> members);

    /// Hears of the close button, but not of a tap outside: whether attempts were reset and not all used since, and
    /// what the last opening cost as far as no push has told it.
    void setCloseCallBack(Owner owner, CloseCallBack callback);

protected:
    void onEnter() override;
    void onExit() override;

private:
    void load();
    void listen();
    void stopListening();
    void fill(Cell& cell, const BossSnap& boss);
    void checkRedPoint();
    /// Whether the player may open a boss himself.
    bool opensBosses() const;

    void askToOpen(const BossSnap& boss);
    void open(int bossTempID);
    void attack(int bossTempID);
    void attacked(int bossTempID, const AttackBossRequest::Reply& reply);
    void askToReset(const BossSnap& boss);
    void updateHp(const GuildBossHpNotify& push);

    int guildLevel_;
    std::vector<MemberSnap> members_;
    Ref<ListView1<BossSnap>> list_;
    Owner closeOwner_ = Owner::none();
    CloseCallBack onClose_;
    std::vector<Subscription> pushes_;
    int lastGongXianPoint_ = 0;
    bool isReset_ = false;
    bool recordCame_ = false;  ///< Since the last attack was sent.
};

/// The tiers of a boss's rewards, with the player's own share.
class GuildCopyJiangLiLayer : public GuildPanel {
public:
    explicit GuildCopyJiangLiLayer(const BossSnap& boss);
};

}  // namespace salient
