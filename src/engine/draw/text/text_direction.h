#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace engine {

// Letters of scripts that run from right to left, and the order in which they are seen.
//
// Every letter has a level: even ones run to the right, odd ones to the left, higher ones lie
// within lower ones, as a number lies within an Arabic sentence.
using DirectionLevels = std::vector<std::uint8_t>;

// Whether any letter makes the two functions below worth calling.
bool HasRightToLeft(std::u32string_view letters);
// Finds the levels, line by line, each in the direction of its first word; gives Arabic letters
// their joined forms and turns brackets around. Letters that melt into their neighbour become 0.
// A text that comes in joined forms has been put in order before: it keeps it.
DirectionLevels ShapeAndOrder(std::u32string& letters);
// The indexes of a line's letters from left to right.
std::vector<int> FromLeftToRight(std::span<const std::uint8_t> levels);

}  // namespace engine
