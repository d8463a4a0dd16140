#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Bitmap.h"
#include "engine/Geometry.h"

/// What the server makes of the client's own pictures. From any thread.
namespace practice {

/// So wide, or in its natural size. Throws if it can't be read.
Bitmap DrawPicture(std::string_view bytes, int width = 0);

/// Round what is seen of it, from its middle, y up.
std::vector<Vector2> OutlineOf(std::string_view picture);

/// A white line round the shape, and a white glow of it, to be tinted.
Bitmap MakeRim(const Bitmap& shape);
Bitmap MakeGlow(const Bitmap& shape);

/// One below the other, the first on top.
Bitmap Stack(const std::vector<Bitmap>& pictures);

}  // namespace practice
