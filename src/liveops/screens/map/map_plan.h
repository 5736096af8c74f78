#pragma once
#include <vector>

#include "engine/base/fields.h"
#include "engine/base/math.h"

namespace liveops {

// How the way runs over a map on one kind of device, as a template says it.
struct MapShape {
  std::vector<engine::Vec2> places;  // of the levels in a row: from the map's middle, and upwards
  float rowHeight = 250;             // from a row to the next one, which is the other way round
  float size = 1;                    // of all that stands on the way
  float bridgeAbove = 297;           // the last level of a stage: its bridge's middle
  float firstAbove = 104;            // the bridge's middle: the first level behind it
  float ground = 130;                // below the first level
  float sky = 306;                   // above the last one
  float middle = 0;                  // of the map, from that of the window
  float arabicMiddle = 0;            // where the card stands on the other side
  float sceneMiddle = 512;           // what the scene's picture has there
  // How much of the window is below a bridge that has been crossed, and above one that is ahead.
  float bridgeBelow = 25, bridgeRoom = 138;
  // Clouds are closed above the first of these parts of the window, and open below the second.
  engine::Vec2 clouds{0.04f, 0.75f};
  // Where pictures stand beside each row: their feet, as for one that turns on the left.
  std::vector<engine::Vec2> sides;
  float sideSize = 1;
  // Edges of a card beside the way, the nearer one first, from its side of the window.
  engine::Vec2 card;

  using Described =
      engine::Fields<&MapShape::places, &MapShape::rowHeight, &MapShape::size,
                     &MapShape::bridgeAbove, &MapShape::firstAbove, &MapShape::ground,
                     &MapShape::sky, &MapShape::middle, &MapShape::arabicMiddle,
                     &MapShape::sceneMiddle, &MapShape::bridgeBelow, &MapShape::bridgeRoom,
                     &MapShape::clouds, &MapShape::sides, &MapShape::sideSize, &MapShape::card>;
};

// Where everything on a map stands: from its middle, and upwards from its lower edge.
struct MapPlan {
  struct Row {
    float Y;
    float Side;  // 1: it turns on the right, -1: on the left
  };
  std::vector<engine::Vec2> Levels;
  std::vector<float> Bridges;  // one behind each stage but the last
  std::vector<Row> Rows;
  float Height = 0;

  // It fills a window of that height. Where the map is lower, there is more ground.
  MapPlan(const MapShape& shape, const std::vector<int>& levelsByStage, float windowHeight);
};

}  // namespace liveops
