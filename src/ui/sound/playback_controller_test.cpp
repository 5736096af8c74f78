/*
 * Runs the playback controller against a silent mixer and a held clock, so that sound and time
 * move only when a test calls Wait. The fixture writes two short recordings to a temporary content
 * folder and registers settings that use them. Tests then count the copies playing under an id to
 * see limits, priorities, muting and playlist switches. The controller is one object shared by all
 * tests, so each has to leave it as it found it.
 */
#include "ui/sound/playback_controller.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "engine/scene/template.h"
#include "engine/sound/mixer.h"
#include "engine/sound/test_wave.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/toggle.h"

namespace {

using namespace ui;

class PlaybackTest : public testing::Test {
 protected:
  PlaybackTest() {
    engine::Mixer::Get().IsSilent = true;
    engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 1, 1));
    engine::Clock::Get().NextFrame();
    engine::Folders::Get().Content = folder.Path;
    // Recordings of half a second and of one.
    engine::WriteWhole(folder.Path / "half.wav", engine::TestWave(22'050, 1000));
    engine::WriteWhole(folder.Path / "one.wav", engine::TestWave(44'100, 1000));
    settings = std::make_shared<SoundEngineSettings>();
    // At most two copies of this sound at a time; the first test and the priority test depend on
    // that limit.
    settings->SoundsModels = {{"EditValue", 2, {{"half"}}}};
    settings->Playlists = {{"calm", false, false, {{"half"}, {"one"}}}};
    playback.AddSettings(settings);
  }
  // The controller, folders and clock outlive the fixture. Without this clean-up the next test
  // would start with these settings, this music and a held clock.
  ~PlaybackTest() override {
    playback.StopCurrentMusicPlaylist();
    playback.RemoveSettings(settings);
    engine::Folders::Get() = folders;
    engine::Clock::Get().Release();
  }
  void Wait(double seconds) {
    // Time passes in steps of 0.05 s, so that whatever is checked once a frame gets its turn. The
    // margin of 0.001 absorbs rounding: 0.2 gives four steps and not a fifth for a tiny remainder.
    for (; seconds > 0.001; seconds -= 0.05) {
      engine::Clock::Get().Advance(0.05);
      engine::Clock::Get().NextFrame();
      engine::Mixer::Get().AdvanceSilently(0.05);
      world.Update();
      world.EndFrame();
    }
  }

  // The playlists that are heard.
  std::string Playing() const {
    // An id is listed once for each of its copies, in the fixed order below and not in the order
    // they began.
    std::string all;
    for (const char* id : {"calm", "first", "second", "third"})
      for (int i = 0; i < playback.GetPlayingSounds(id); ++i) all += id + std::string(" ");
    return all;
  }

  const MusicPlaylist First{"first", false, false, {{"one"}}},
      Second{"second", true, false, {{"one"}}}, Third{"third", false, false, {{"half"}}};
  // Copied before the constructor body redirects the content folder, so that the destructor can
  // put the original back.
  engine::Folders folders = engine::Folders::Get();
  engine::TestFolder folder;
  engine::World world;
  std::shared_ptr<SoundEngineSettings> settings;
  PlaybackController& playback = PlaybackController::Get();
};

TEST_F(PlaybackTest, OnlySoManyCopiesAtOnce) {
  int ended = 0;
  // The third call meets two copies and is refused, so only two callbacks can ever count.
  for (int i = 0; i < 3; ++i) playback.PlaySound("EditValue", 0.2f, 1, [&] { ++ended; });
  EXPECT_EQ(playback.GetPlayingSounds("EditValue"), 2);
  // Delay and recording take 0.2 + 0.5 = 0.7 s: nothing has ended at 0.6, both have at 0.8.
  Wait(0.6);
  EXPECT_EQ(ended, 0) << "the delay counts too";
  Wait(0.2);
  EXPECT_EQ(ended, 2);
  // A repeat count of 0 loops; five seconds is ten times the length of the recording.
  playback.PlaySound("EditValue", 0, 0);
  Wait(5);
  EXPECT_EQ(playback.GetPlayingSounds("EditValue"), 1) << "a loop goes on";
  playback.StopLastSound("EditValue");
  EXPECT_EQ(playback.GetPlayingSounds("EditValue"), 0);
  playback.PlaySound("Nothing");
}

TEST_F(PlaybackTest, ControlsSoundWhenThePlayerUsesThem) {
  // The controller plays from copies, so a change to the settings is heard only after they are
  // removed and added again.
  settings->SoundsModels = {{"Button", 9, {{"half"}}}, {"Undo", 9, {{"half"}}}};
  playback.RemoveSettings(settings);
  playback.AddSettings(settings);
  std::string error;
  const auto made = engine::Template::Parse(R"(
      <node><node id="back"><Button/></node><node id="undo"><Button sound="Undo"/></node>
        <node id="silent"><Button sound=""/></node><node id="off"><Button interactable="false"/></node>
        <node id="switch"><Toggle/></node></node>)",
                                            "controls", &error);
  ASSERT_TRUE(made) << error;
  const engine::Node& controls = *made->Instantiate(nullptr);
  for (const char* id : {"back", "undo", "silent", "off"})
    controls.Find(id)->Get<engine::Button>()->Click();
  // Four clicks, but one sound under each id: the buttons "silent" and "off" add nothing.
  EXPECT_EQ(playback.GetPlayingSounds("Button"), 1);
  EXPECT_EQ(playback.GetPlayingSounds("Undo"), 1);
  auto& toggle = *controls.Find("switch")->Get<engine::Toggle>();
  // Setting the toggle from code makes no sound, while the key press below counts as use by the
  // player.
  toggle.SetOn(true);
  EXPECT_EQ(playback.GetPlayingSounds("Button"), 1) << "code is silent";
  toggle.OnKey({"Return"});
  EXPECT_EQ(playback.GetPlayingSounds("Button"), 2);
  playback.StopAllSounds();
}

TEST_F(PlaybackTest, MuteReasonsAreCountedByName) {
  std::string changes;
  const auto token = playback.OnSoundMuteChanged().Add(
      &playback, [&](bool isMuted) { changes += isMuted ? "off " : "on "; });
  // Only the first of these three calls raises the event. Removing "setting" still leaves
  // "advert", so the second event comes with the last removal.
  playback.AddSoundMuteReason("setting");
  playback.AddSoundMuteReason("setting");
  playback.AddSoundMuteReason("advert");
  playback.RemoveSoundMuteReason("setting");
  EXPECT_TRUE(playback.SoundMute());
  playback.RemoveSoundMuteReason("advert");
  EXPECT_FALSE(playback.SoundMute());
  EXPECT_EQ(changes, "off on ");
  // The handler refers to a local string, and the event outlives this test.
  playback.OnSoundMuteChanged().Remove(token);
}

TEST_F(PlaybackTest, TheHigherPriorityIsHeard) {
  const auto louder = std::make_shared<SoundEngineSettings>();
  louder->SoundsModels = {{"EditValue", 1, {{"one"}}}};
  // Above the default of 127, so this definition replaces the other one, including its limit: one
  // copy instead of two.
  louder->Priority = 200;
  playback.AddSettings(louder);
  for (int i = 0; i < 3; ++i) playback.PlaySound("EditValue");
  EXPECT_EQ(playback.GetPlayingSounds("EditValue"), 1);
  playback.RemoveSettings(louder);
  playback.PlaySound("EditValue");
  // The copy started under the other settings still plays and counts, and the limit is two again,
  // so exactly one more fits.
  EXPECT_EQ(playback.GetPlayingSounds("EditValue"), 2);
}

TEST_F(PlaybackTest, PlaylistsGoOnAndGiveWay) {
  playback.PlayPlaylist("calm");
  // The two clips last 1.5 s together, so the playlist has started over several times by now.
  Wait(7);
  EXPECT_EQ(Playing(), "calm ");

  MusicController music;
  // This is a second controller, but an instant switch stops the whole music category, and with it
  // "calm" from the shared one.
  music.PlayPlaylist(First);
  EXPECT_EQ(Playing(), "first ") << "at once";
  music.PlayPlaylist(Second, SwitchPlaylistsTransitionType::FadeInFadeOut, 0.1f, 0.5f);
  // The old playlist takes 0.5 s to fade: it is still heard at 0.3 s, and at 0.7 s the next has
  // begun.
  Wait(0.3);
  EXPECT_EQ(Playing(), "first ") << "the other waits for silence";
  Wait(0.4);
  EXPECT_EQ(Playing(), "second ");
  music.PlayPlaylist(First, SwitchPlaylistsTransitionType::Crossfade, 0.1f, 0.5f);
  Wait(0.2);
  // Counted from the first crossfade, "second" fades until 0.5 s and "first" from 0.2 to 0.7 s. So
  // all three are heard at 0.4 s, and two at 0.6 s.
  music.PlayPlaylist(Third, SwitchPlaylistsTransitionType::Crossfade, 0.1f, 0.5f);
  Wait(0.2);
  EXPECT_EQ(Playing(), "first second third ");
  Wait(0.2);
  EXPECT_EQ(Playing(), "first third ") << "each fades by itself";
  Wait(3);
  EXPECT_EQ(Playing(), "third ");
  music.StopCurrentMusicPlaylist();
}

TEST_F(PlaybackTest, StopAndInstantEndWhatFadesAndWaits) {
  for (const bool isInstant : {false, true}) {
    MusicController music;
    music.PlayPlaylist(First);
    // Leaves one playlist fading and another waiting, the state that both ways of ending have to
    // clear.
    music.PlayPlaylist(Second, SwitchPlaylistsTransitionType::FadeInFadeOut, 0, 0.5f);
    Wait(0.2);
    if (isInstant)
      music.PlayPlaylist(Third);
    else
      music.StopCurrentMusicPlaylist();
    const std::string left = isInstant ? "third " : "";
    EXPECT_EQ(Playing(), left);
    // Long enough for the cancelled fade to have run out; a routine still waiting for silence
    // would have begun "second" by now.
    Wait(3);
    EXPECT_EQ(Playing(), left);
    music.StopCurrentMusicPlaylist();
  }
}

// Shuffle swaps each place, from the last down, with a strictly lower one: index 4 with one of 0
// to 3, then 3 with one of 0 to 2. That joins all elements in a single cycle, so none stays. The
// rounds repeat because the order is random.
TEST(Shuffle, EveryElementLeavesItsPlace) {
  for (int round = 0; round < 50; ++round) {
    std::vector<int> list{0, 1, 2, 3, 4};
    Shuffle(list);
    for (int i = 0; i < 5; ++i) EXPECT_NE(list[i], i);
  }
}

}  // namespace
