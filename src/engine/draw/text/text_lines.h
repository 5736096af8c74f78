#pragma once
#include <vector>

#include "engine/draw/text/text_letters.h"

namespace engine {

// The lines that letters make in a given room: where they break, how large they are written, what
// is cut off.
class TextLines {
 public:
  struct Line {
    int First = 0;           // in TextLetters::All
    int End = 0;             // behind the last letter that is seen
    int Next = 0;            // where the next line begins
    int Ellipsis = -1;       // the letter that stands for what was cut off
    bool IsWrapped = false;  // its sentence goes on in the next line
    float Width = 0;
    float Top = 0;  // all downwards from the top of the text
    float Baseline = 0;
    float Bottom = 0;
  };

  // Takes the largest size that the options allow and the room has space for.
  void Make(TextLetters& letters, const TextStyle& style, const TextOptions& options);

  const std::vector<Line>& All() const { return _lines; }
  float FontSize() const { return _fontSize; }
  float Width() const { return _width; }
  float Height() const { return _lines.empty() ? 0 : _lines.back().Bottom; }

  // Of a letter at the size chosen.
  float SizeOf(const TextLetter& letter) const { return _sizes[letter.Format].Letter; }
  float GapBefore(const TextLetter& letter) const { return letter.Gap.At(SizeOf(letter)); }
  float WidthOf(const TextLetter& letter) const;       // without the gap, with what follows it
  float SpacingAfter(const TextLetter& letter) const;  // the part of it that is empty

 private:
  void ChooseSize();
  bool Fits(float fontSize);
  void Arrange(float fontSize);
  void SetSizes(float fontSize);
  void Break();
  void MakeEven();
  void AddLine(int first, int next, bool isWrapped);
  void Measure(Line& line) const;
  void Stack();
  float Step(const Line& line, float descent, float nextAscent) const;
  void CutOff();
  void Shorten(Line& line);

  TextLetters* _letters = nullptr;
  const TextStyle* _style = nullptr;
  const TextOptions* _options = nullptr;

  struct FormatSizes {
    float Letter, Spacing, FixedWidth;  // no fixed width below 0
  };
  std::vector<FormatSizes> _sizes;
  std::vector<Line> _lines;
  float _fontSize = 0;
  float _longest = 0;  // where lines break
  float _width = 0;
  bool _isWordBroken = false;
};

}  // namespace engine
