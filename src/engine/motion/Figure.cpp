/*
 * Chooses the reader for a figure by the first meaningful byte of its file, and logs a failed read
 * with the reader's fault if it gave one. Frame ranges become timed animations, which are found by
 * name.
 */
#include "engine/motion/Figure.h"

#include <algorithm>
#include <cmath>

#include "engine/Log.h"
#include "engine/motion/CutOutFigure.h"
#include "engine/motion/VectorFigure.h"

Ref<Figure> Figure::Read(std::string bytes, std::string_view name) {
  // Also skips the bytes of a UTF-8 byte order mark, which may stand before the '<'.
  const size_t begin = bytes.find_first_not_of(" \t\r\n\xef\xbb\xbf");
  std::string fault;
  Ref<Figure> figure;
  if (begin != bytes.npos && bytes[begin] == '<') {
    figure = CutOutFigure::Read(bytes, name, fault);
  } else {
    figure = VectorFigure::Read(std::move(bytes), name);
  }
  if (!figure) {
    Log::Warning("The figure '" + std::string(name) + "' can't be read" +
                 (fault.empty() ? "" : ": " + fault));
  }
  return figure;
}

void Figure::AddAnimation(std::string name, int begin, int end, int allFrames, double framesPerMicro) {
  // Needs at least one frame in all. Of 60 frames, a range from 50 to 90 is cut to the 10 that
  // exist; an empty one still gets 1.
  begin = std::clamp(begin, 0, allFrames - 1);
  const int frames = std::clamp(end - begin, 1, allFrames - begin);
  _animations.push_back({std::move(name), begin, frames, std::llround(frames / framesPerMicro)});
}

const Figure::Animation* Figure::Find(std::string_view name) const {
  const auto found = std::find_if(_animations.begin(), _animations.end(),
                                  [&](const Animation& animation) { return animation.name == name; });
  return found == _animations.end() ? nullptr : &*found;
}
