/*
 * Starts the native updater as soon as the node is built, and turns its callbacks into a progress
 * bar and a final report through `done_`. Progress may come many times; an error or a success ends
 * the matter in `finish`.
 */
#include "client/Layer/Login/ResourceUpdate.h"

#include <fmt/format.h>

#include "base/Log.h"
#include "client/Com/CacheManager.h"
#include "client/Global/Settings.h"
#include "client/Layer/Login/LoginServices.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "native/Game.h"

namespace salient {

ResourceUpdate::ResourceUpdate(const VersionCheck& offer, std::function<void(bool)> done) : done_(std::move(done)) {
    // The updater may still report after this node has gone, hence the check of `self` in each
    // callback.
    const Ref<ResourceUpdate> self = this;
    UpdateListener listener;
    listener.onProgress = [self](int percent) {
        if (self) self->showProgress(percent);
    };
    listener.onError = [self](UpdateError error) {
        base::log("no update: code {}", static_cast<int>(error));
        // `NoNewVersion` arrives as an error but means that the resources are current, so it
        // reports true.
        if (self) self->finish(error == UpdateError::NoNewVersion);
    };
    listener.onSuccess = [self](const std::string& version) {
        // Done even without the node: the new files are installed either way, and the stored
        // version and the caches must match them.
        Tool::setCurrentVersion(version);
        CacheManager::reset();
        if (self) self->finish(true);
    };
    Game::startUpdate({offer.verZip, offer.verTxt, Tool::getCurrentVersion()}, std::move(listener));
}

void ResourceUpdate::showProgress(int percent) {
    if (childCount() == 0) add(csh::create("res/ncsui/updateBar.json"));
    find("fill")->setScaleX(static_cast<float>(percent) / 100);
    find<engine::Label>("progress")->setText(fmt::format("更新中({}%)...", percent));
}

void ResourceUpdate::finish(bool upToDate) {
    removeFromParent();
    done_(upToDate);
}

}  // namespace salient
