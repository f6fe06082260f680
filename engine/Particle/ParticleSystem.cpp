/*
 * Simulates particles in the node's own space and draws each as a tinted, scaled copy of one
 * frame. Every update ages and moves the living particles, removes the expired ones and then emits
 * new ones, so that freed places can be refilled at once and newborns start at age 0. Emission
 * turns elapsed time into a fractional debt of particles, which spawn() pays with randomly varied
 * ones. Drawing derives size and colour from a particle's age and changes no particle.
 */
#include "engine/Particle/ParticleSystem.h"

#include <algorithm>
#include <cmath>

#include "base/Random.h"
#include "engine/Render/FrameCache.h"

namespace engine {
namespace {

float pick(ParticleSettings::Range range) {
    return range.middle + range.spread * static_cast<float>(base::Random::cosmetics().real(-1, 1));
}

Frame softDot() {
    constexpr int kSide = 32;
    constexpr float kRadius = kSide / 2.0f;
    Bitmap bitmap({kSide, kSide});
    for (int y = 0; y < kSide; ++y) {
        for (int x = 0; x < kSide; ++x) {
            // Samples at pixel centres; the distance is 0 in the middle and 1 at the edge.
            const float distance = (Vec2{x + 0.5, y + 0.5} - Vec2{kRadius, kRadius}).length() / kRadius;
            // Full up to a distance of 0.3, then fading to nothing at 0.8, well inside the
            // bitmap's border.
            const auto level = static_cast<std::uint8_t>(255 * std::clamp(2 * (1 - distance) - 0.4f, 0.0f, 1.0f));
            // White with its alpha already multiplied in, as `Pixel` expects.
            bitmap.at(x, y) = {level, level, level, level};
        }
    }
    return Frame::whole(std::make_shared<Texture>(std::move(bitmap)));
}

}  // namespace

ParticleSystem::ParticleSystem(std::string_view file) : ParticleSystem(ParticleSettings::load(file)) {}

// The image name is read from `settings_`, as the parameter has been moved from; this relies on
// `settings_` being declared before `frame_`.
ParticleSystem::ParticleSystem(ParticleSettings settings)
    : settings_(std::move(settings)), frame_(settings_.image.empty() ? softDot() : FrameCache::get(settings_.image)) {
    enableUpdate();
}

void ParticleSystem::restart() {
    particles_.clear();
    elapsed_ = owed_ = 0;
    active_ = true;
}

void ParticleSystem::onUpdate(float seconds) {
    for (Particle& particle : particles_) {
        particle.age += seconds;
        particle.velocity += settings_.gravity * seconds;
        particle.position += particle.velocity * seconds;
        particle.rotation += particle.spin * seconds;
    }
    std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });
    if (active_) emit(seconds);
    // Stays last, so that nothing here touches the node after it has left its parent.
    if (removesItself_ && !active_ && particles_.empty()) removeFromParent();
}

void ParticleSystem::emit(float seconds) {
    if (settings_.duration && elapsed_ + seconds >= *settings_.duration) {
        // Counts only what is left of the duration: with 0.05 seconds to go, an update of 0.1
        // emits for 0.05.
        seconds = *settings_.duration - elapsed_;
        active_ = false;
    }
    elapsed_ += seconds;
    // The default rate replaces particles as they die: 300 with a life of 2 seconds need 150 a
    // second.
    owed_ += seconds * settings_.rate.value_or(static_cast<float>(settings_.count) / settings_.life.middle);
    for (; owed_ >= 1 && std::ssize(particles_) < settings_.count; --owed_) particles_.push_back(spawn());
    // While the system is full, at most one particle stays owed, so room that appears later causes
    // no burst.
    owed_ = std::min(owed_, 1.0f);
}

ParticleSystem::Particle ParticleSystem::spawn() const {
    Particle particle;
    // Counted anticlockwise from the right, unlike rotations: 90 flies up.
    const float angle = toRadians(pick(settings_.angle));
    particle.position = {pick({0, settings_.area.x}), pick({0, settings_.area.y})};
    particle.velocity = Vec2{std::cos(angle), std::sin(angle)} * pick(settings_.speed);
    if (settings_.trail) particle.birthplace = worldPosition();
    particle.life = pick(settings_.life);
    particle.size = pick(settings_.size);
    if (settings_.spin) {
        particle.rotation = pick({0, 180});
        particle.spin = pick(*settings_.spin);
    }
    // The spread is a share of the full channel, so 0.1 strays by up to 25.5. Each channel is
    // picked separately; alpha stays as set.
    const auto stray = [this](float channel) { return static_cast<int>(pick({channel, 255 * settings_.colorSpread})); };
    const Color color = settings_.color;
    particle.color = {stray(color.r), stray(color.g), stray(color.b), color.a};
    return particle;
}

void ParticleSystem::draw(Renderer& renderer, const DrawState& state) {
    const Rect unit{-settings_.stretch / 2, -0.5, settings_.stretch, 1};
    for (const Particle& particle : particles_) {
        // A spread wider than the middle can give a newborn a life of 0 or less, and the division
        // below needs a positive one.
        if (particle.age >= particle.life) continue;
        const float progress = particle.age / particle.life;
        const float size = mix(particle.size, settings_.endSize.value_or(particle.size), progress);
        const float rotation =
            settings_.align ? -toDegrees(std::atan2(particle.velocity.y, particle.velocity.x)) : particle.rotation;
        Affine emitter = state.toWorld;
        if (settings_.trail) {
            // Only the translation is replaced: the particle stays behind when the node moves, but
            // still follows its turn and scale.
            emitter.tx = particle.birthplace.x;
            emitter.ty = particle.birthplace.y;
        }
        const Color color = mix(particle.color, settings_.endColor.value_or(particle.color), progress);
        frame_.draw(
            renderer,
            {emitter * Affine::from(particle.position, rotation, {size, size}), state.tint * color, state.globalZ},
            unit, settings_.add ? Blend::Additive : Blend::Normal);
    }
}

}  // namespace engine
