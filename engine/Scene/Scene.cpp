/*
 * Gives a layer the director's design size as it stands at construction.
 */
#include "engine/Scene/Scene.h"

#include "engine/Scene/Director.h"

namespace engine {

Layer::Layer() {
    setSize(Director::get().designSize());
    setAnchor(Anchor::Center);
    setIgnoresAnchor(true);
}

}  // namespace engine
