#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/draw/Bitmap.h"
#include "engine/draw/Painter.h"
#include "engine/Service.h"

/// What the game is seen on: a window, or pixels without a display.
class Surface final : public Service<Surface> {
 public:
  enum class Kind { WINDOW, OFFSCREEN };
  /// Throws `std::runtime_error` if there is no way to draw.
  Surface(Kind kind, int width, int height, const std::string& title = {});
  ~Surface();

  /// By which the graphics card is used.
  static constexpr const char* GRAPHICS_INTERFACE = "OpenGLES2";
  /// The longest side of a picture that the card takes, in pixels.
  int MaxTextureSize() const;

  /// In pixels.
  Vector2 Size() const;
  /// The system may count a window in points that are larger than pixels.
  float PixelsPerPoint() const;
  void Resize(int width, int height);
  /// Makes the window so small that all of it is seen, with its frame and beside the system's own bars.
  void FitToScreen();

  /// Not so without a window, or while it is minimised.
  bool IsSeen() const;
  /// Paints a frame over `background` and shows it. If it is the same as the one before, nothing is sent to
  /// the graphics card. True if the picture has changed.
  bool Draw(const std::function<void(Painter&)>& paint, Color background = BLACK);
  /// Lets the next frame be drawn even if it is the same, as when a window comes to light again.
  void Redraw();
  /// Pictures that are just changing their size are sharpened once they rest: then one more frame is wanted,
  /// even if nothing else changes.
  bool WantsFrame() const;
  /// Something in the world isn't seen yet, since its pictures are still being drawn.
  bool IsWaitingForPictures() const;
  /// What is shown.
  Bitmap Screenshot();
  /// The same, drawn as if there were a graphics card, or as if there were none: no pixel may differ.
  Bitmap Screenshot(bool hasCard);

  struct Statistics {
    int drawCalls = 0;
    int quads = 0;
    int uploads = 0;
    /// Pictures and letters that the frame itself had to draw, since nobody had expected them.
    int drawings = 0;
  };
  /// Of the last frame that was painted.
  const Statistics& LastFrame() const;

 private:
  struct Device;
  std::unique_ptr<Device> _device;
  Painter _painter;
};
