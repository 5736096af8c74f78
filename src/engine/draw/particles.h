#pragma once
#include <cstdint>
#include <vector>

#include "engine/draw/palette.h"
#include "engine/draw/pictures/sprite.h"
#include "engine/scene/template_component.h"

namespace engine {

// What a cloud of particles is like. Pairs are the least and the most; lengths are canvas units,
// angles degrees.
struct ParticleSettings {
  Sprite sprite{};              // none: small plain rectangles
  std::vector<Paint> colors{};  // each takes one of them; white where there are none

  float duration = 1;  // seconds in which new ones appear
  bool loops = false;
  int burst = 0;   // so many at once at the beginning
  float rate = 0;  // so many a second
  Vec2 lifetime{1, 1};

  Vec2 area{};           // where they appear: a rectangle round the middle of the node
  float direction = 90;  // where they fly: 90 is upwards
  float spread = 360;    // how far off that they may fly, both sides together
  Vec2 speed{100, 200};  // a second
  Vec2 gravity{0, -200};
  float drag = 0;  // the air: 1 takes most of the speed away within a second

  Vec2 size{8, 8};       // the longer side
  float proportion = 1;  // of the other side to it
  float endSize = 1;     // how large they have become at their end, as a part
  Vec2 spin{};           // a second
  float tumble = 0;      // how often a second they show their edge, as falling paper does
  float fadeIn = 0;      // parts of the life
  float fadeOut = 0.25f;

  bool usesRealTime = false;  // whatever the game's time scale is
  std::uint32_t seed = 1;     // the same seed gives the same cloud

  using Described =
      Fields<&ParticleSettings::sprite, &ParticleSettings::colors, &ParticleSettings::duration,
             &ParticleSettings::loops, &ParticleSettings::burst, &ParticleSettings::rate,
             &ParticleSettings::lifetime, &ParticleSettings::area, &ParticleSettings::direction,
             &ParticleSettings::spread, &ParticleSettings::speed, &ParticleSettings::gravity,
             &ParticleSettings::drag, &ParticleSettings::size, &ParticleSettings::proportion,
             &ParticleSettings::endSize, &ParticleSettings::spin, &ParticleSettings::tumble,
             &ParticleSettings::fadeIn, &ParticleSettings::fadeOut, &ParticleSettings::usesRealTime,
             &ParticleSettings::seed>;
};

// Confetti, flares, star bursts.
//
//   <Particles playsAtOnce="true">
//     <settings burst="120" lifetime="2 3" drag="2" tumble="1" colors="hero, accent, #F5B6BC"/>
//   </Particles>
class Particles : public Component {
 public:
  const ParticleSettings& Settings() const { return settings; }
  void SetSettings(ParticleSettings value);  // clears

  void Play();   // from the beginning; those that are still there fly on
  void Stop();   // no new ones from now on
  void Clear();  // stops, and takes away what is there
  bool IsPlaying() const { return _isPlaying; }
  int Count() const { return int(_particles.size()); }

  // Lies over all of them.
  float Alpha() const { return _alpha; }
  void SetAlpha(float alpha);

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;
  double SecondsUntilDue() const override { return _isPlaying || Count() > 0 ? 0 : Never; }
  void OnDraw(Painter& painter) override;

 private:
  struct Particle {
    double Birth;
    float Lifetime;
    Vec2 Start, Velocity;
    float Size, Angle, Spin, Phase;
    int ColorIndex;
  };
  void EmitUntil(double time);
  Particle MakeParticle(double birth);
  void DrawOne(Painter& painter, const Particle& particle) const;

  ParticleSettings settings;
  bool playsAtOnce = false;  // whenever it is enabled

  std::vector<Particle> _particles;
  bool _isPlaying = false;
  double _time = 0;   // of all it has lived through
  double _begin = 0;  // when Play was called
  long _emitted = 0;  // since then, of the steady ones
  long _bursts = 0;
  std::uint64_t _made = 0;
  float _alpha = 1;

 public:
  using Described = Fields<&Particles::settings, &Particles::playsAtOnce>;
};
inline const bool ParticlesKnown = Know<Particles>();

}  // namespace engine
