/*
 * Makes, ages and draws a cloud of short-lived pieces. Play marks the beginning and emits the
 * first ones; OnUpdate then moves _time on, emits what has fallen due and removes what has
 * outlived its lifetime. A particle keeps only what it was born with, and DrawOne works out its
 * place and look from that, the settings and its age, so nothing is added up from frame to frame.
 * Chance comes from Dice, seeded with the settings' seed and the particle's number.
 */
#include "engine/draw/particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/clock.h"
#include "engine/draw/painter.h"
#include "engine/scene/node.h"

namespace engine {
namespace {

constexpr int MostAtOnce = 2000;
constexpr float Radians = std::numbers::pi_v<float> / 180;

// Numbers that look random and are the same on every machine.
class Dice {
 public:
  explicit Dice(std::uint64_t seed) : _state(seed) {}
  float Between(float least, float most) { return Lerp(least, most, Next()); }
  float Between(Vec2 range) { return Between(range.X, range.Y); }

 private:
  float Next() {  // 0 to 1
    _state += 0x9E3779B97F4A7C15u;
    std::uint64_t mixed = (_state ^ (_state >> 30)) * 0xBF58476D1CE4E5B9u;
    mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EBu;
    // The top 24 bits are kept, as many as a float holds exactly, so the result stays below 1.
    return float((mixed ^ (mixed >> 31)) >> 40) / float(1 << 24);
  }
  std::uint64_t _state;
};

}  // namespace

void Particles::SetSettings(ParticleSettings value) {
  // Comes first, since particles hold an index into the old list of colours, and the new one may
  // be shorter.
  Clear();
  settings = std::move(value);
}

void Particles::Play() {
  _isPlaying = true;
  _begin = _time;
  _emitted = _bursts = 0;
  _made = 0;
  EmitUntil(_time);
  Redraw();
}

void Particles::Stop() { _isPlaying = false; }

void Particles::Clear() {
  Stop();
  if (_particles.empty()) return;
  _particles.clear();
  Redraw();
}

void Particles::SetAlpha(float alpha) {
  if (_alpha == alpha) return;
  _alpha = alpha;
  if (!_particles.empty()) Redraw();
}

void Particles::OnEnable() {
  if (playsAtOnce) Play();
}
void Particles::OnDisable() { Clear(); }

void Particles::OnUpdate() {
  if (!_isPlaying && _particles.empty()) return;
  const Clock& clock = Clock::Get();
  _time += settings.usesRealTime ? clock.UnscaledDelta() : clock.Delta();
  if (_isPlaying) EmitUntil(_time);
  // After emitting, so that one born and dead within a single long frame goes at once.
  std::erase_if(_particles, [this](const Particle& particle) {
    return _time - particle.Birth >= particle.Lifetime;
  });
  Redraw();
}

// Each has its own moment of birth, whatever the frames are: so a slow machine shows the same
// cloud.
void Particles::EmitUntil(double time) {
  const double duration = std::max(settings.duration, 0.01f), played = time - _begin;
  const double end = settings.loops ? played : std::min(played, duration);
  // Looping with a duration of 1 and 2.5 seconds played gives 3 rounds, whose bursts are born at
  // 0, 1 and 2.
  const long rounds = settings.loops ? long(played / duration) + 1 : 1;
  for (; _bursts < rounds; ++_bursts)
    for (int i = 0; i < settings.burst && Count() <= MostAtOnce; ++i)
      _particles.push_back(MakeParticle(_begin + double(_bursts) * duration));
  // Counted even when there is no room, so they are not made up for later.
  for (; settings.rate > 0 && double(_emitted) / settings.rate <= end; ++_emitted)
    if (Count() <= MostAtOnce)
      _particles.push_back(MakeParticle(_begin + double(_emitted) / settings.rate));
  if (Count() > MostAtOnce) _particles.resize(MostAtOnce);
  if (!settings.loops && played >= duration) _isPlaying = false;
}

Particles::Particle Particles::MakeParticle(double birth) {
  Dice dice(std::uint64_t{settings.seed} << 32 | _made++);
  Particle particle{};
  particle.Birth = birth;
  particle.Lifetime = dice.Between(settings.lifetime);
  // Braces are evaluated from left to right, so the two draws keep their order with any compiler.
  particle.Start = {settings.area.X * dice.Between(-0.5f, 0.5f),
                    settings.area.Y * dice.Between(-0.5f, 0.5f)};
  const float heading =
      (settings.direction + settings.spread * dice.Between(-0.5f, 0.5f)) * Radians;
  particle.Velocity = Vec2{std::cos(heading), std::sin(heading)} * dice.Between(settings.speed);
  particle.Size = dice.Between(settings.size);
  particle.Spin = dice.Between(settings.spin);
  particle.Angle = settings.spin == Vec2{} ? 0 : dice.Between(0, 360);
  particle.Phase = dice.Between(0, 1);
  const auto colors = float(settings.colors.size());
  // Without colours this is the lesser of 0 and -1, and DrawOne takes -1 as white.
  particle.ColorIndex = std::min(int(dice.Between(0, colors)), int(settings.colors.size()) - 1);
  return particle;
}

void Particles::OnDraw(Painter& painter) {
  if (_alpha <= 0) return;
  painter.SetMotion({true, true, true});
  for (const Particle& particle : _particles) DrawOne(painter, particle);
}

void Particles::DrawOne(Painter& painter, const Particle& particle) const {
  const float age = float(_time - particle.Birth), part = age / particle.Lifetime;
  if (age < 0 || part >= 1) return;

  // Step 1: where it has come to. The air slows it down towards an even fall.
  const float drag = settings.drag;
  // With drag 1 and age 1 this is about 0.63, so a speed of 100 has carried it 63 units; it never
  // gets past 1 / drag.
  const float flown = drag > 0 ? (1 - std::exp(-drag * age)) / drag : age;
  const Vec2 fallen = settings.gravity * (drag > 0 ? (age - flown) / drag : age * age / 2);
  const Vec2 place =
      Owner().LocalRect().Center() + particle.Start + particle.Velocity * flown + fallen;

  // Step 2: how it looks there.
  Color color = particle.ColorIndex < 0 ? White : settings.colors[particle.ColorIndex].Get();
  color.A *= std::max(_alpha, 0.0f);
  // A fadeIn of 0 never comes to the division, since part is not below 0 here.
  if (part < settings.fadeIn) color.A *= part / settings.fadeIn;
  if (1 - part < settings.fadeOut) color.A *= (1 - part) / settings.fadeOut;
  const float size = particle.Size * Lerp(1, settings.endSize, part);
  const float turns = particle.Phase + settings.tumble * age;
  // It is 0 at a quarter turn, when the piece is seen edge on, and negative while it is turned
  // over. Phase keeps the pieces from tumbling in step.
  const float edge = settings.tumble > 0 ? std::cos(turns * 360 * Radians) : 1;

  // Works from the right: squashed along its own side, then turned, then moved into place.
  painter.PushTransform(Matrix::Move(place) * Matrix::Turn(particle.Angle + particle.Spin * age) *
                        Matrix::Scale({1, edge}));
  const Rect rect{-size / 2, -size * settings.proportion / 2, size, size * settings.proportion};
  if (settings.sprite)
    painter.Picture(settings.sprite, rect, color);
  else
    painter.Fill(rect, color);
  painter.PopTransform();
}

}  // namespace engine
