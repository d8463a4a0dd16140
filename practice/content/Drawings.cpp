/*
 * Turns the bytes of pictures into bitmaps and derives other things from them: an outline of
 * points, a white rim, a white glow and a column of several pictures. Outlines start from the
 * bytes, while rim and glow start from a bitmap already drawn and share one path, where Soften
 * blurs the alpha and Whiten turns the result into white pixels. Nothing is kept between calls.
 */
#include "practice/content/Drawings.h"

#include <algorithm>
#include <stdexcept>

#include "engine/draw/PictureSource.h"

namespace practice {
namespace {

constexpr uint8_t SEEN = 100;

std::unique_ptr<PictureSource> Open(std::string_view bytes) {
  std::string fault;
  auto picture = PictureSource::Read(bytes, fault);
  return picture ? std::move(picture) : throw std::runtime_error("A picture can't be drawn: " + fault);
}

uint8_t AlphaOf(uint32_t pixel) { return static_cast<uint8_t>(pixel >> 24); }

/// The shape's alpha, soft over so many pixels to each side.
std::vector<float> Soften(const Bitmap& shape, int reach) {
  std::vector<float> from(shape.pixels.size());
  std::transform(shape.pixels.begin(), shape.pixels.end(), from.begin(),
                 [](uint32_t pixel) { return static_cast<float>(AlphaOf(pixel)) / 255; });
  // Along the rows, then along the columns.
  for (const bool isRow : {true, false}) {
    std::vector<float> to(from.size());
    for (int y = 0; y < shape.height; ++y) {
      for (int x = 0; x < shape.width; ++x) {
        float sum = 0;
        for (int step = -reach; step <= reach; ++step) {
          const int nearX = x + (isRow ? step : 0);
          const int nearY = y + (isRow ? 0 : step);
          if (nearX >= 0 && nearX < shape.width && nearY >= 0 && nearY < shape.height) {
            sum += from[static_cast<size_t>(nearY * shape.width + nearX)];
          }
        }
        // The divisor is the same at the border, so what lies outside counts as empty and a shape
        // that touches the edge fades there. With reach 1 the row 0, 1, 1 becomes 0.33, 0.67,
        // 0.67.
        to[static_cast<size_t>(y * shape.width + x)] = sum / static_cast<float>(2 * reach + 1);
      }
    }
    from = std::move(to);
  }
  return from;
}

/// White, as strong as `strength` makes it of the softened shape.
template <class F>
Bitmap Whiten(const Bitmap& shape, int reach, F strength) {
  Bitmap white(shape.width, shape.height);
  const std::vector<float> soft = Soften(shape, reach);
  // One byte is repeated in all four channels, which is white with premultiplied alpha: 0.5 gives
  // 127, and so 0x7F7F7F7F.
  std::transform(soft.begin(), soft.end(), white.pixels.begin(), [&](float value) {
    return static_cast<uint32_t>(std::clamp(strength(value), 0.0f, 1.0f) * 255) * 0x01010101u;
  });
  return white;
}

}  // namespace

Bitmap DrawPicture(std::string_view bytes, int width) {
  const auto picture = Open(bytes);
  return width ? picture->Draw(width, picture->height * width / picture->width)
               : picture->Draw(picture->width, picture->height);
}

std::vector<Vector2> OutlineOf(std::string_view bytes) {
  // Small, which is exact enough for a finger and takes little time.
  constexpr int WIDTH = 120;
  // Rows taken together. Each band gives at most two points to either side, so a drawing of 120 by
  // 120 has 24 bands and no more than 96 points.
  constexpr int BAND = 5;
  const auto picture = Open(bytes);
  const Bitmap drawn = picture->Draw(WIDTH, std::max(picture->height * WIDTH / picture->width, 1));
  const Vector2 middle = Vector2(static_cast<float>(drawn.width), static_cast<float>(drawn.height)) / 2;
  const float scale = static_cast<float>(picture->width) / WIDTH;
  // Down the left side and up the right one, in steps.
  std::vector<Vector2> left;
  std::vector<Vector2> right;
  for (int top = 0; top < drawn.height; top += BAND) {
    int first = drawn.width;
    int last = -1;
    int upper = drawn.height;
    int lower = -1;
    for (int y = top; y < std::min(top + BAND, drawn.height); ++y) {
      const uint32_t* row = drawn.Row(y);
      for (int x = 0; x < drawn.width; ++x) {
        if (AlphaOf(row[x]) >= SEEN) {
          first = std::min(first, x);
          last = std::max(last, x);
          upper = std::min(upper, y);
          lower = y;
        }
      }
    }
    // Nothing is seen in this band. An empty picture thus gives no points, and a gap between two
    // parts is bridged by straight lines.
    if (lower < 0) {
      continue;
    }
    for (const int y : {upper, lower + 1}) {
      const auto fromMiddle = [&](int x) {
        return Vector2(static_cast<float>(x) - middle.x, middle.y - static_cast<float>(y)) * scale;
      };
      left.push_back(fromMiddle(first));
      right.push_back(fromMiddle(last + 1));
    }
  }
  // The right side goes in backwards, from the bottom up, so that the points run round the shape
  // in one direction.
  left.insert(left.end(), right.rbegin(), right.rend());
  return left;
}

// The strength is 0 where the softened alpha is 0 or 1, and 1.1 at 0.5, which Whiten cuts to 1. A
// shape 200 wide is softened over 5 pixels to each side.
Bitmap MakeRim(const Bitmap& shape) {
  // At the edge half of what is near belongs to the shape.
  return Whiten(shape, std::max(shape.width / 40, 1), [](float soft) { return 4.4f * soft * (1 - soft); });
}
Bitmap MakeGlow(const Bitmap& shape) {
  return Whiten(shape, std::max(shape.width / 12, 1), [](float soft) { return soft; });
}

Bitmap Stack(const std::vector<Bitmap>& pictures) {
  int width = 0;
  int height = 0;
  for (const Bitmap& picture : pictures) {
    width = std::max(width, picture.width);
    height += picture.height;
  }
  Bitmap stack(width, height);
  int top = 0;
  for (const Bitmap& picture : pictures) {
    // The row in the stack runs on across the pictures: after one of 10 rows the next begins at
    // row 10, at the left edge even if it is narrower.
    for (int y = 0; y < picture.height; ++y, ++top) {
      std::copy_n(picture.Row(y), picture.width, stack.Row(top));
    }
  }
  return stack;
}

}  // namespace practice
