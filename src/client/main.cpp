#include <cairo.h>
#include <GLES2/gl2.h>
#include <SDL.h>

#include <cstdio>
#include <vector>

#include "app/CommandLine.h"

namespace {

bool SaveFrame(const CommandLine& line) {
  std::vector<unsigned char> pixels(size_t{4} * line.width * line.height);
  glReadPixels(0, 0, line.width, line.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  cairo_surface_t* picture = cairo_image_surface_create(CAIRO_FORMAT_RGB24, line.width, line.height);
  unsigned char* out = cairo_image_surface_get_data(picture);
  for (int y = 0; y < line.height; ++y) {
    const unsigned char* in = &pixels[size_t{4} * line.width * (line.height - 1 - y)];
    for (int x = 0; x < line.width; ++x, in += 4, out += 4) {
      out[0] = in[2];
      out[1] = in[1];
      out[2] = in[0];
    }
  }
  cairo_surface_mark_dirty(picture);
  const cairo_status_t status = cairo_surface_write_to_png(picture, line.screenshot.c_str());
  cairo_surface_destroy(picture);
  return status == CAIRO_STATUS_SUCCESS;
}

int Run(const CommandLine& line) {
  if (line.isOffscreen) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  }
  SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
  SDL_Window* window = nullptr;
  if (SDL_Init(SDL_INIT_VIDEO) == 0) {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    window = SDL_CreateWindow("Isles", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, line.width,
                              line.height, SDL_WINDOW_OPENGL);
  }
  if (!window || !SDL_GL_CreateContext(window)) {
    std::fprintf(stderr, "error: %s\n", SDL_GetError());
    return 1;
  }
  const Uint64 start = SDL_GetTicks64();
  for (bool isOpen = true; isOpen;) {
    for (SDL_Event event; SDL_PollEvent(&event);) {
      isOpen = isOpen && event.type != SDL_QUIT;
    }
    isOpen = isOpen && !(line.seconds && SDL_GetTicks64() - start >= *line.seconds * 1000);
    glClearColor(0.35f, 0.65f, 0.9f, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    if (!isOpen && !line.screenshot.empty() && !SaveFrame(line)) {
      std::fprintf(stderr, "error: Can't write %s\n", line.screenshot.c_str());
      return 1;
    }
    SDL_GL_SwapWindow(window);
    SDL_Delay(16);
  }
  SDL_Quit();
  return 0;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    const auto line = CommandLine::Parse({arguments + 1, arguments + count});
    if (line.isHelpWanted) {
      std::fputs(CommandLine::USAGE, stdout);
      return 0;
    }
    return Run(line);
  } catch (const UsageError& error) {
    std::fprintf(stderr, "%s.\n%s", error.what(), CommandLine::USAGE);
    return 2;
  }
}
