#pragma once
#include <span>
#include <vector>

#include "engine/draw/canvas/polygon.h"

namespace engine {

// How much of a picture was drawn at some moment.
struct DrawnPlace {
  int Vertex = 0, Index = 0;
  int AtlasUse = 0;  // see Atlas::UseCount

  DrawnPlace operator+(const DrawnPlace& other) const {
    return {Vertex + other.Vertex, Index + other.Index, AtlasUse + other.AtlasUse};
  }
  DrawnPlace operator-(const DrawnPlace& other) const {
    return {Vertex - other.Vertex, Index - other.Index, AtlasUse - other.AtlasUse};
  }
  bool operator==(const DrawnPlace&) const = default;
};

// The triangles of a picture as they come, and those of the picture before: what looks the same is
// taken over from there.
class DrawnTriangles {
 public:
  void Begin();
  void Add(std::span<const Vertex> polygon);
  // What the picture before has between two places, which lie further on than the last ones.
  void Repeat(const DrawnPlace& from, const DrawnPlace& to);
  void Finish() { NoteNews(int(_before.Vertices.size())); }

  const std::vector<Vertex>& Vertices() const { return _present.Vertices; }
  const std::vector<int>& Indices() const { return _present.Indices; }
  // The pixels that hold all that was not taken over, in either picture.
  PixelArea News() const;

 private:
  void NoteNews(int endBefore);
  void NoteNews(std::span<const Vertex> vertices);

  struct Picture {
    std::vector<Vertex> Vertices;
    std::vector<int> Indices;
  };
  Picture _present, _before;
  Vec2 _newsMin, _newsMax;
  int _known = 0, _knownBefore = 0;  // vertices that were looked at for news
};

}  // namespace engine
