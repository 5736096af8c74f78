#pragma once
#include <algorithm>
#include <cstddef>

namespace engine {

// The list of fields of a record. It drives JSON, the binary object format, settings files and
// screen templates; the names come from the members themselves.
//
//   struct LevelStatistics {
//     float TimePlayed = 0;
//     int Score = 0;
//     using Described = engine::Fields<&LevelStatistics::TimePlayed, &LevelStatistics::Score>;
//   };
//
// What else a record may say of itself:
//   static constexpr std::string_view StoredName = "Sudoku.LevelStatistics";  // instead of its own
//   static constexpr bool IsValue = true;          // stored in place, like a number
//   void OnDeserialized();                         // runs after the record was read
//   using RecordRoot = Component;    // known by the address of this base, like all that have it, and
//                                    // made elsewhere
template <auto... Members>
struct Fields {};

// The same for a record with a described base. Every derived record needs one, if only
// `using Described = engine::Extends<Base>;`.
template <class Base, auto... Members>
struct Extends {};

template <std::size_t Length>
struct FieldName {
  char Text[Length];
  consteval FieldName(const char (&text)[Length]) { std::copy_n(text, Length, Text); }
};

template <auto Member, FieldName Name>
struct NamedField {
  static constexpr auto Field = Member;
  static constexpr auto Text = Name;
};

// A member under another name: Fields<&Level::_hints, Named<&Level::_mode, "mode">>.
template <auto Member, FieldName Name>
inline constexpr NamedField<Member, Name> Named{};

}  // namespace engine
