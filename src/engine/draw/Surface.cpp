/*
 * Owns a window or an offscreen area with its OpenGL ES context and brings painted frames to it.
 * Draw lets the caller fill the painter's frame and compares the resulting list with the one kept
 * in `shown`; only if something differs does it upload pictures, swap the lists and draw.
 * Screenshots are drawn from `shown`, so they hold the last frame that was taken over. The card
 * works in this surface's own context, which Activate makes current.
 */
#include "engine/draw/Surface.h"

#include <SDL.h>

#include <algorithm>
#include <stdexcept>

#include "engine/draw/GraphicsCard.h"
#include "engine/draw/PainterFrame.h"
#include "engine/Log.h"

struct Surface::Device {
  Device(Kind kind, int width, int height, const std::string& title) : isWindow(kind == Kind::WINDOW) {
    if (!isWindow) {
      // Hints and attributes must be set before what they steer: the video driver before the video
      // system starts, the kind of context before the window is made.
      SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    }
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
      Fail();
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    const Uint32 flags =
        SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI | (isWindow ? Uint32{SDL_WINDOW_RESIZABLE} : 0);
    window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
    context = window ? SDL_GL_CreateContext(window) : nullptr;
    if (!context) {
      // The fault is copied before Close, whose SDL calls may overwrite it. Close is called by
      // hand, since no destructor runs for an object whose constructor throws.
      const std::string fault = SDL_GetError();
      Close();
      throw std::runtime_error("There is no way to draw: " + fault);
    }
    SDL_GL_SetSwapInterval(1);
    card = std::make_unique<GraphicsCard>();
  }
  ~Device() {
    // The card goes while its context still exists and is current; Close then takes the context,
    // the window and the video system, in that order.
    Activate();
    card.reset();
    Close();
  }

  [[noreturn]] static void Fail() {
    throw std::runtime_error(std::string("There is no way to draw: ") + SDL_GetError());
  }

  void Close() {
    if (context) {
      SDL_GL_DeleteContext(context);
    }
    if (window) {
      SDL_DestroyWindow(window);
    }
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }

  /// Another surface may have been drawn to meanwhile.
  void Activate() const {
    if (SDL_GL_GetCurrentContext() != context) {
      SDL_GL_MakeCurrent(window, context);
    }
  }

  Vector2 Size() const {
    int width = 0;
    int height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
  }

  bool isWindow;
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  std::unique_ptr<GraphicsCard> card;

  PaintList shown;
  Color background;
  // True at first, so that the first frame is taken over even if it is empty.
  bool isExposed = true;
  Statistics statistics;
};

Surface::Surface(Kind kind, int width, int height, const std::string& title)
    : _device(std::make_unique<Device>(kind, width, height, title)) {}
// The painter is declared after the device and so goes first, while the context still exists.
Surface::~Surface() = default;

int Surface::MaxTextureSize() const {
  // The limit is asked of whichever context is current.
  _device->Activate();
  return GraphicsCard::MaxTextureSize();
}

Vector2 Surface::Size() const { return _device->Size(); }

float Surface::PixelsPerPoint() const {
  int width = 0;
  SDL_GetWindowSize(_device->window, &width, nullptr);
  // 2560 pixels in a window of 1280 points give 2. A width of 0 gives 1 instead of a division by
  // zero.
  return width > 0 ? Size().x / static_cast<float>(width) : 1;
}

void Surface::Resize(int width, int height) { SDL_SetWindowSize(_device->window, width, height); }

void Surface::FitToScreen() {
  SDL_Window* window = _device->window;
  SDL_Rect room;
  if (!_device->isWindow || SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &room) != 0) {
    return;
  }
  // The system tells of the frame by an event, if at all.
  SDL_PumpEvents();
  int top = 0;
  int left = 0;
  int bottom = 0;
  int right = 0;
  SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
  // SDL places and measures a window without its frame, so the frame is taken off the room. With
  // 1040 usable from y 0 and a title bar of 30, 1010 remain: a window 1200 high shrinks to 1010
  // and begins at y 30.
  room = {room.x + left, room.y + top, room.w - left - right, room.h - top - bottom};
  int width = 0;
  int height = 0;
  SDL_GetWindowSize(window, &width, &height);
  if (width > room.w || height > room.h) {
    width = std::min(width, room.w);
    height = std::min(height, room.h);
    SDL_SetWindowSize(window, width, height);
    SDL_SetWindowPosition(window, room.x + (room.w - width) / 2, room.y + (room.h - height) / 2);
  }
}

bool Surface::IsSeen() const {
  return _device->isWindow &&
         (SDL_GetWindowFlags(_device->window) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED)) == 0;
}

// A frame that was taken over while the window was hidden counts as shown, though it never reached
// the display. Without this the next equal one would be skipped.
void Surface::Redraw() { _device->isExposed = true; }

bool Surface::Draw(const std::function<void(Painter&)>& paint, Color background) {
  Painter::Frame& frame = *_painter._frame;
  frame.Begin(Size());
  // Whatever fails, the rest is still seen.
  Guarded([&] { paint(_painter); });
  frame.pictures.EndFrame();
  // Uploads count beside the list, since a picture's pixels can change while the list that shows
  // it stays the same. Returning here leaves the statistics of the frame before.
  if (!_device->isExposed && frame.pages.uploads.empty() && frame.lasting.uploads.empty() &&
      background == _device->background && frame.list == _device->shown) {
    return false;
  }
  _device->Activate();
  _device->isExposed = false;
  _device->background = background;
  // Counted before the swap, after which `frame.list` is the former frame. Six indices make a
  // quad: 600 of them are 100 quads.
  _device->statistics = {frame.list.CountCalls(), static_cast<int>(frame.list.Indices().size() / 6),
                         static_cast<int>(frame.pages.uploads.size() + frame.lasting.uploads.size()),
                         frame.pictures.DrawnCount() + frame.letters.DrawnCount()};
  frame.pages.FinishDrawings();
  _device->card->Take(frame.pages);
  _device->card->Take(frame.lasting);
  // Done whether or not the window is seen, so that a screenshot of a hidden surface has the
  // newest frame.
  std::swap(_device->shown, frame.list);
  // What nobody sees is only drawn if somebody asks for the picture.
  if (IsSeen()) {
    _device->card->Draw(_device->shown, background, 0);
    SDL_GL_SwapWindow(_device->window);
  } else {
    _device->card->Flush();
  }
  return true;
}

bool Surface::WantsFrame() const {
  return _device->isExposed || _painter._frame->wantsFrame || IsWaitingForPictures() ||
         _painter._frame->pictures.WantsFrame();
}

bool Surface::IsWaitingForPictures() const { return _painter._frame->lasting.IsWaiting(); }

Bitmap Surface::Screenshot() {
  _device->Activate();
  return _device->card->TakePicture(_device->shown, _device->background);
}

Bitmap Surface::Screenshot(bool hasCard) {
  // The card's own setting is put back, so that later frames are drawn as before.
  const bool before = _device->card->HasManyPrograms();
  _device->card->SetHasManyPrograms(!hasCard);
  Bitmap picture = Screenshot();
  _device->card->SetHasManyPrograms(before);
  return picture;
}

const Surface::Statistics& Surface::LastFrame() const { return _device->statistics; }
