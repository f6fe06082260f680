#pragma once

#include <string_view>
#include <vector>

#include "engine/Particle/ParticleSettings.h"
#include "engine/Render/Frame.h"

namespace engine {

/// A node that emits particles from its origin, beginning as soon as it is in the running scene.
class ParticleSystem : public Node {
public:
    /// Throws an error that names the file if it is missing or malformed.
    explicit ParticleSystem(std::string_view file);
    explicit ParticleSystem(ParticleSettings settings);

    /// Changes apply from now on; the image stays.
    ParticleSettings& settings() { return settings_; }

    /// Emits no more; the particles that exist live out their lives.
    void stop() { active_ = false; }
    /// Drops all particles and emits again from the start of the duration.
    void restart();
    bool isActive() const { return active_; }
    std::size_t particleCount() const { return particles_.size(); }
    /// Has the node remove itself once it has stopped and its last particle is gone.
    void removeWhenDone() { removesItself_ = true; }

protected:
    void onUpdate(float seconds) override;
    void draw(Renderer& renderer, const DrawState& state) override;

private:
    struct Particle {
        Vec2 position;
        Vec2 velocity;
        /// Where the node stood in the world when it was born.
        Vec2 birthplace;
        float age = 0;
        float life = 0;
        float size = 0;
        float rotation = 0;
        float spin = 0;
        Color color;
    };

    void emit(float seconds);
    Particle spawn() const;

    ParticleSettings settings_;
    Frame frame_;
    std::vector<Particle> particles_;
    float elapsed_ = 0;
    /// Particles due but not yet born.
    float owed_ = 0;
    bool active_ = true;
    bool removesItself_ = false;
};

}  // namespace engine
