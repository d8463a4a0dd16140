/*
 * Draws paint lists with OpenGL ES. The two Take functions bring changed pages into textures and
 * count their versions, and have to run before the Draw that shows them. Draw first paints the
 * list ahead, if there is one, into a texture that the main list can use as a page. With a card
 * the list is then drawn as it is; with many programs it is sorted into runs, and DrawChanges
 * repaints just the changed areas of a kept picture. The calls need a current OpenGL context,
 * construction and destruction included.
 */
#include "engine/draw/GraphicsCard.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstddef>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/draw/LastingPictures.h"
#include "engine/draw/TexturePages.h"

namespace {

/// After so many frames without it the memory of a layer goes back.
constexpr int LAYER_REST = 600;

// Places come in pixels from the lower left and leave as -1 to 1: 200 of 800 becomes -0.5. The
// bytes of `kind` arrive as 0 to 255; grey and glow become shares, while the shape and the page
// stay numbers to compare with.
constexpr const char* VERTEX_SHADER = R"(
attribute vec2 place;
attribute vec2 inside;
attribute vec4 box;
attribute vec4 color;
attribute vec4 kind;
uniform vec2 screen;
varying vec2 at;
varying vec4 shape;
varying vec4 paint;
varying vec4 look;
void main() {
  gl_Position = vec4(place / screen * 2.0 - 1.0, 0.0, 1.0);
  at = inside;
  shape = box;
  paint = color;
  look = vec4(kind.x, kind.y / 255.0, kind.z / 255.0, kind.w);
})";

// A box is the set of points within `radius` of a smaller, sharp one; all edges follow from the distance to
// it. A program that draws only some surfaces says so by the names in capitals.
constexpr const char* FRAGMENT_SHADER = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D page0;
uniform sampler2D page1;
uniform sampler2D page2;
uniform sampler2D page3;
uniform sampler2D page4;
uniform sampler2D page5;
uniform sampler2D page6;
uniform sampler2D page7;
varying vec2 at;
varying vec4 shape;
varying vec4 paint;
varying vec4 look;
#ifndef SHAPE
#define SHAPE look.x
#endif
#ifndef PAGE
#define PAGE look.w
#endif
#ifndef IS_ROUND
#define IS_ROUND (shape.z > 0.0)
#endif
#ifndef IS_SOFT
#define IS_SOFT (shape.w > 0.0)
#endif
#ifndef IS_GREY
#define IS_GREY true
#endif
float edge(float distance) { return clamp(0.5 - distance, 0.0, 1.0); }
void main() {
  vec4 color = paint;
#ifdef PICTURES
  vec4 texel = texture2D(page0, at);
  color *= look.x < 1.5 ? texel : vec4(texel.a);
#else
  if (SHAPE > 2.5) {
    vec2 corner = abs(at) - shape.xy + shape.z;
    float distance = length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - shape.z;
    float extent = shape.w;
    if (SHAPE < 3.5) {
      color *= IS_SOFT ? 1.0 - smoothstep(-extent, extent, distance) : edge(distance);
    } else if (SHAPE < 4.5) {
      color *= edge(distance) - edge(distance + extent);
    } else {
      color *= edge(distance) * smoothstep(-extent, 0.0, distance);
    }
  } else if (SHAPE > 0.5) {
    vec4 texel;
    if (PAGE < 0.5) {
      texel = texture2D(page0, at);
    } else if (PAGE < 1.5) {
      texel = texture2D(page1, at);
    } else if (PAGE < 2.5) {
      texel = texture2D(page2, at);
    } else if (PAGE < 3.5) {
      texel = texture2D(page3, at);
    } else if (PAGE < 4.5) {
      texel = texture2D(page4, at);
    } else if (PAGE < 5.5) {
      texel = texture2D(page5, at);
    } else if (PAGE < 6.5) {
      texel = texture2D(page6, at);
    } else {
      texel = texture2D(page7, at);
    }
    color *= SHAPE < 1.5 ? texel : vec4(texel.a);
    if (IS_ROUND) {
      color *= edge((length(shape.xy) - 1.0) * shape.z);
    }
  }
#endif
  if (IS_GREY) {
    color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), look.y);
  }
  color.a *= 1.0 - look.z;
  gl_FragColor = color;
})";

/// The same only for lists that look the same.
uint64_t LookOf(const PaintList& list) {
  // Hashes the raw bytes. The factors below make the order count, so the same pages in other
  // batches give another number.
  const auto look = [](const auto& data) {
    return std::hash<std::string_view>()(
        {reinterpret_cast<const char*>(data.data()), data.size() * sizeof(data[0])});
  };
  uint64_t all = look(list.Vertices()) + 3 * look(list.Indices());
  for (const PaintList::Batch& batch : list.Batches()) {
    all = 31 * all + look(batch.pages);
  }
  return all;
}

/// The drivers that compute each pixel themselves.
bool IsWithoutCard() {
  const auto* text = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  const std::string_view name = text ? text : "";
  return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "SwiftShader", "Software Rasterizer"},
                             [&](std::string_view one) { return name.find(one) != std::string_view::npos; });
}

// Throws with the driver's message if the text doesn't compile. As programs are also made while
// drawing, Draw can throw, too.
GLuint Compile(GLenum kind, const std::string& options, const char* text) {
  const GLuint shader = glCreateShader(kind);
  // The options come first, so their definitions are known where the shader asks for them with
  // #ifndef.
  const char* parts[] = {options.c_str(), text};
  glShaderSource(shader, 2, parts, nullptr);
  glCompileShader(shader);
  GLint isCompiled = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
  if (!isCompiled) {
    std::array<char, 1024> log{};
    glGetShaderInfoLog(shader, log.size(), nullptr, log.data());
    throw std::runtime_error(std::string("The shader can't be used: ") + log.data());
  }
  return shader;
}

// One row tells OpenGL where a vertex keeps a value. With `isShare` a byte of 255 arrives as 1.0,
// without it as 255.0.
struct Attribute {
  const char* name;
  GLint parts;
  GLenum type;
  GLboolean isShare;
  size_t offset;
};
// The rows of these two in the table below; they must move along with it.
enum { COLOR = 3, KIND = 4 };
constexpr Attribute ATTRIBUTES[] = {
    {"place", 2, GL_FLOAT, GL_FALSE, offsetof(PaintVertex, x)},
    {"inside", 2, GL_FLOAT, GL_FALSE, offsetof(PaintVertex, u)},
    {"box", 4, GL_FLOAT, GL_FALSE, offsetof(PaintVertex, halfWidth)},
    {"color", 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(PaintVertex, r)},
    {"kind", 4, GL_UNSIGNED_BYTE, GL_FALSE, offsetof(PaintVertex, shape)},
};

// Moves the start of the arrays to a batch's first vertex, as OpenGL ES 2 can't add an offset to
// indices. So 16 bits are enough for lists of more than 65536 vertices.
void PointAttributes(size_t firstVertex) {
  for (GLuint i = 0; i < std::size(ATTRIBUTES); ++i) {
    const Attribute& attribute = ATTRIBUTES[i];
    const size_t offset = firstVertex * sizeof(PaintVertex) + attribute.offset;
    glVertexAttribPointer(i, attribute.parts, attribute.type, attribute.isShare, sizeof(PaintVertex),
                          reinterpret_cast<const void*>(offset));
  }
}

void SetBlend(Blend blend) {
  switch (blend) {
    case Blend::OVER:
      // Colours are premultiplied, so the source isn't multiplied again: 0.5 at half alpha over
      // 0.2 gives 0.5 + 0.2 * 0.5 = 0.6.
      glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
      break;
    case Blend::CUT:
      // Draws no colour of its own: what is there fades where the source covers it.
      glBlendFunc(GL_ZERO, GL_ONE_MINUS_SRC_ALPHA);
      break;
    case Blend::KEEP:
      // The opposite: what is there remains where the source covers it.
      glBlendFunc(GL_ZERO, GL_SRC_ALPHA);
      break;
  }
}

// Leaves the new texture bound, and replaces what was bound to the active unit. Without pixels its
// contents are undefined.
GLuint NewTexture(int width, int height, const uint32_t* pixels = nullptr, GLint shrinking = GL_LINEAR) {
  GLuint texture = 0;
  glGenTextures(1, &texture);
  glBindTexture(GL_TEXTURE_2D, texture);
  for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) {
    glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
  }
  // Before the memory is asked for: drivers take from it whether there will be smaller levels.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, shrinking);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
  return texture;
}

}  // namespace

GraphicsCard::Program GraphicsCard::Link(const std::string& options) {
  const GLuint program = glCreateProgram();
  for (const GLuint shader : {Compile(GL_VERTEX_SHADER, options, VERTEX_SHADER),
                              Compile(GL_FRAGMENT_SHADER, options, FRAGMENT_SHADER)}) {
    glAttachShader(program, shader);
    // Just marks the shader: it lives on as long as the program it is attached to.
    glDeleteShader(shader);
  }
  for (GLuint i = 0; i < std::size(ATTRIBUTES); ++i) {
    // Must come before linking. With the same numbers in every program, PointAttributes serves
    // them all.
    glBindAttribLocation(program, i, ATTRIBUTES[i].name);
  }
  glLinkProgram(program);
  // Uniforms are set in the program in use. Names that a variant doesn't contain have the location
  // -1, which OpenGL ignores.
  glUseProgram(program);
  for (size_t i = 0; i < PaintList::PAGES; ++i) {
    glUniform1i(glGetUniformLocation(program, ("page" + std::to_string(i)).c_str()), static_cast<GLint>(i));
  }
  return {program, glGetUniformLocation(program, "screen")};
}

const GraphicsCard::Program& GraphicsCard::ProgramFor(const PaintList::Batch& batch) {
  // A batch with a program of its own comes first, then the short one for plain pictures. The
  // general one is linked by SetHasManyPrograms(false) alone.
  return batch.only ? ProgramFor(*batch.only) : batch.isQuick ? _pictures : _program;
}

const GraphicsCard::Program& GraphicsCard::ProgramFor(const PaintList::Surfaces& surfaces) {
  const auto [found, isNew] = _programs.try_emplace(surfaces);
  if (isNew) {
    const auto define = [](const char* name, const std::string& value) {
      return std::string("#define ") + name + " " + value + "\n";
    };
    const std::string isSpecial = surfaces.isSpecial ? "true" : "false";
    // Constants let the driver leave out the branches that can't be reached. The numbers need
    // their ".0", as this shader language doesn't compare whole numbers with fractions. PAGE is 0,
    // since such a batch has its single page in the first unit.
    found->second =
        Link(define("SHAPE", std::to_string(static_cast<int>(surfaces.shape)) + ".0") +
             define("PAGE", "0.0") + define("IS_ROUND", isSpecial) + define("IS_SOFT", isSpecial) +
             define("IS_GREY", surfaces.isGrey ? "true" : "false"));
  }
  return found->second;
}

// Makes one missing program per call and returns, so that the work spreads over frames. There are
// 16 at most: six plain and two special ones, each with and without grey.
void GraphicsCard::PrepareProgram() {
  for (const bool isGrey : {false, true}) {
    for (const Shape shape :
         {Shape::PICTURE, Shape::FILL, Shape::SILHOUETTE, Shape::RING, Shape::INNER, Shape::PLAIN}) {
      for (const bool isSpecial : {false, true}) {
        const PaintList::Surfaces surfaces{shape, isSpecial, isGrey};
        // Special means round for a picture and soft for a fill; the other shapes have no such
        // variant here.
        const bool exists = !isSpecial || shape == Shape::PICTURE || shape == Shape::FILL;
        if (exists && !_programs.contains(surfaces)) {
          glUseProgram(ProgramFor(surfaces).id);
          // The driver finishes it when something is drawn, though nothing is seen of that.
          glEnable(GL_BLEND);
          SetBlend(Blend::OVER);
          glEnable(GL_SCISSOR_TEST);
          // An empty area lets the draw call below run without changing a pixel. Its vertices come
          // from the buffers that Draw has just filled.
          glScissor(0, 0, 0, 0);
          glDrawArrays(GL_TRIANGLES, 0, 3);
          glDisable(GL_SCISSOR_TEST);
          return;
        }
      }
    }
  }
}

GraphicsCard::GraphicsCard() : _pictures(Link("#define PICTURES\n")) {
  // May link the general program, so it comes before the compiler is released. A later Link is
  // still possible: the driver then brings its compiler back.
  SetHasManyPrograms(IsWithoutCard());
  // A card needs no others: it may give back its memory, which is 6 MB with some drivers.
  glReleaseShaderCompiler();
  glGenBuffers(1, &_vertices);
  glGenBuffers(1, &_indices);
}

void GraphicsCard::SetHasManyPrograms(bool value) {
  _hasManyPrograms = value;
  // Without a card nobody needs it, and it takes a while.
  if (!value && !_program.id) {
    _program = Link("");
  }
}

// The list ahead has no entry in `_pages` between frames, so its texture isn't deleted twice.
GraphicsCard::~GraphicsCard() {
  for (const auto& [id, texture] : _pages) {
    glDeleteTextures(1, &texture);
  }
  Drop(_picture);
  Drop(_ahead);
  Drop(_kept);
  std::for_each(_layers.begin(), _layers.end(), Drop);
  glDeleteBuffers(1, &_vertices);
  glDeleteBuffers(1, &_indices);
  glDeleteProgram(_program.id);
  glDeleteProgram(_pictures.id);
  for (const auto& [surfaces, program] : _programs) {
    glDeleteProgram(program.id);
  }
}

int GraphicsCard::MaxTextureSize() {
  GLint size = 0;
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &size);
  return size;
}

// Pages of both kinds share one map, so their numbers must differ. A number without a texture is
// passed over, as a page can be freed before it was uploaded.
void GraphicsCard::DropPages(std::vector<int>& freed) {
  for (const int page : freed) {
    if (const auto found = _pages.find(page); found != _pages.end()) {
      glDeleteTextures(1, &found->second);
      _pages.erase(found);
      _versions.erase(page);
    }
  }
  freed.clear();
}

void GraphicsCard::Take(TexturePages& pages) {
  // Freed pages go first, so a number that is used again gets a new texture.
  DropPages(pages.freed);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
  for (const TexturePages::Upload& upload : pages.uploads) {
    const auto page = pages.Pages().find(upload.page);
    // The page was given up after its upload had been queued.
    if (page == pages.Pages().end()) {
      continue;
    }
    // Sorting gets these numbers, so new pixels in a page can count as a change though the list is
    // the same.
    _versions[upload.page] = ++_lastVersion;
    const Bitmap& pixels = upload.Pixels();
    GLuint& texture = _pages[upload.page];
    // A page of its own comes with one upload of its full size; NewTexture reads width times
    // height pixels from it.
    if (!texture && !page->second.isShared) {
      // All of it at once: some drivers clear memory that comes without contents.
      texture = NewTexture(page->second.width, page->second.height, pixels.pixels.data());
      continue;
    }
    // A shared page starts without contents and is filled piece by piece.
    if (!texture) {
      texture = NewTexture(page->second.width, page->second.height);
    }
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexSubImage2D(GL_TEXTURE_2D, 0, upload.x, upload.y, pixels.width, pixels.height, GL_RGBA,
                    GL_UNSIGNED_BYTE, pixels.pixels.data());
  }
  pages.uploads.clear();
}

void GraphicsCard::Take(LastingPictures& pictures) {
  DropPages(pictures.freed);
  for (const LastingPictures::Upload& upload : pictures.uploads) {
    _versions[upload.page] = ++_lastVersion;
    GLuint& texture = _pages[upload.page];
    if (!texture) {
      constexpr int WIDTH = LastingPictures::WIDTH;
      const int height = upload.pageHeight;
      texture = NewTexture(WIDTH, height, nullptr, GL_LINEAR_MIPMAP_NEAREST);
      // A texture with smaller levels works only if the chain is complete, down to 1 by 1. The
      // width decides when it ends, so a page mustn't be higher than wide. The height stops at 1:
      // 16 by 4 goes on with 8 by 2, 4 by 1, 2 by 1 and 1 by 1.
      for (int level = 1; WIDTH >> level > 0; ++level) {
        glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA, WIDTH >> level, std::max(height >> level, 1), 0, GL_RGBA,
                     GL_UNSIGNED_BYTE, nullptr);
      }
    }
    glBindTexture(GL_TEXTURE_2D, texture);
    for (size_t level = 0; level < upload.levels.size(); ++level) {
      const Bitmap& bitmap = upload.levels[level];
      // Places halve with the levels: x 64 is 16 in level 2.
      glTexSubImage2D(GL_TEXTURE_2D, static_cast<GLint>(level), upload.x >> level, upload.y >> level,
                      bitmap.width, bitmap.height, GL_RGBA, GL_UNSIGNED_BYTE, bitmap.pixels.data());
    }
  }
  pictures.uploads.clear();
}

void GraphicsCard::Flush() { glFlush(); }

// Makes the target fit the size. True means that it is new and has no contents yet; it is then
// also the bound framebuffer, so callers bind what they need afterwards.
bool GraphicsCard::Prepare(Target& target, Vector2 size) const {
  const int width = std::max(1, static_cast<int>(size.x));
  const int height = std::max(1, static_cast<int>(size.y));
  // Marks it as used, which keeps DropRestingLayers away.
  target.rest = 0;
  if (target.width == width && target.height == height) {
    return false;
  }
  Drop(target);
  target = {NewTexture(width, height), 0, width, height, 0};
  glGenFramebuffers(1, &target.framebuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.texture, 0);
  return true;
}

// Can be called for an empty target and more than once, as it leaves an empty one behind.
void GraphicsCard::Drop(Target& target) {
  if (target.texture) {
    glDeleteFramebuffers(1, &target.framebuffer);
    glDeleteTextures(1, &target.texture);
  }
  target = {};
}

void GraphicsCard::DropRestingLayers() {
  const auto rest = [](Target& layer) {
    // A layer ends the frame that used it with a rest of 1, so it goes at the end of the 600th
    // frame after that. Prepare makes it anew when it is needed.
    if (layer.texture && ++layer.rest > LAYER_REST) {
      Drop(layer);
    }
  };
  rest(_picture);
  rest(_ahead);
  rest(_kept);
  std::for_each(_layers.begin(), _layers.end(), rest);
}

// Puts four corners of the whole screen behind the list's vertices, for DrawLayer to draw as a
// strip.
void GraphicsCard::Upload(const PaintList& list, const std::vector<uint16_t>& indices) {
  const Vector2 screen = list.Screen();
  const std::vector<PaintVertex>& vertices = list.Vertices();
  std::array<PaintVertex, 4> layer;
  for (size_t i = 0; i < layer.size(); ++i) {
    // Gives (0, 0), (1, 0), (0, 1) and (1, 1). On 800 by 600 pixels the last corner lies at 800,
    // 600 and shows the texture's point 1, 1.
    const auto [x, y] = std::pair(static_cast<float>(i % 2), static_cast<float>(i / 2));
    layer[i] = {x * screen.x, y * screen.y, x, y};
  }
  const auto bytes = [](const auto& data) { return static_cast<GLsizeiptr>(data.size() * sizeof(data[0])); };
  // New memory each time: the old one may still be in use by the frame before.
  glBindBuffer(GL_ARRAY_BUFFER, _vertices);
  glBufferData(GL_ARRAY_BUFFER, bytes(vertices) + bytes(layer), nullptr, GL_STREAM_DRAW);
  glBufferSubData(GL_ARRAY_BUFFER, 0, bytes(vertices), vertices.data());
  glBufferSubData(GL_ARRAY_BUFFER, bytes(vertices), bytes(layer), layer.data());
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, bytes(indices), indices.data(), GL_STREAM_DRAW);
  for (GLuint i = 0; i < std::size(ATTRIBUTES); ++i) {
    glEnableVertexAttribArray(i);
  }
}

void GraphicsCard::Draw(const PaintList& list, Color background, uint32_t target) {
  // Must be finished before the main list is sorted, as both go through the same `_runs`.
  if (const PaintList* ahead = list.Ahead()) {
    Prepare(_ahead, list.Screen());
    if (_hasManyPrograms) {
      _runs.Sort(*ahead, _versions, nullptr);
      // Makes the page of the list ahead count as changed when the list differs or a page has been
      // uploaded since.
      _versions[PaintList::AHEAD] = LookOf(*ahead) + _lastVersion;
    }
    DrawCalls(*ahead, CLEAR, _ahead.framebuffer);
    _pages[PaintList::AHEAD] = _ahead.texture;
  }
  if (_hasManyPrograms) {
    DrawChanges(list, background.WithAlpha(1), target);
  } else {
    DrawCalls(list, background.WithAlpha(1), target);
  }
  // The texture belongs to `_ahead`; left here it would be deleted a second time as a page.
  _pages.erase(PaintList::AHEAD);
  DropRestingLayers();
  // Nobody waits for the next picture of something without a window.
  if (_hasManyPrograms && target == 0) {
    PrepareProgram();
  }
}

// Draws straight to the target if the whole screen changes, else brings `_kept` up to date and
// copies it over. The first frame of the second sort paints `_kept` in full, and those after it
// just the areas.
void GraphicsCard::DrawChanges(const PaintList& list, Color background, uint32_t target) {
  // Different factors, so that colours with exchanged parts differ. A new background changes every
  // tile.
  _tiles.Begin(list.Screen(), std::hash<float>()(background.r) * 9 + std::hash<float>()(background.g) * 3 +
                                  std::hash<float>()(background.b));
  _runs.Sort(list, _versions, &_tiles);
  const std::vector<PixelArea> areas = _tiles.Take();
  if (areas.size() == 1 && areas[0].Contains(_tiles.Screen())) {
    // The kept picture misses this frame, so it can't be patched later.
    _isKept = false;
    DrawCalls(list, background, target);
    return;
  }
  if (Prepare(_kept, list.Screen()) || !_isKept) {
    DrawCalls(list, background, _kept.framebuffer);
    _isKept = true;
  } else if (areas.empty()) {
    // Nothing has changed, but DrawLayer still needs its corners in the buffer. This case can't go
    // to DrawCalls, which takes no areas as the whole screen.
    Upload(list, _runs.Indices());
  } else {
    DrawCalls(list, background, _kept.framebuffer, areas);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, target);
  // The kept picture replaces what is in the target, whatever its alpha.
  glDisable(GL_BLEND);
  DrawLayer(_kept, list, 255, 0);
}

// Draws a target over the whole screen into the bound framebuffer. The list must be the one
// uploaded last, as the corners lie behind its vertices; the blending is the caller's choice.
void GraphicsCard::DrawLayer(const Target& layer, const PaintList& list, uint8_t alpha, uint8_t glow) {
  glBindTexture(GL_TEXTURE_2D, layer.texture);
  glUseProgram(_pictures.id);
  glUniform2f(_pictures.screen, list.Screen().x, list.Screen().y);
  PointAttributes(0);
  // With their arrays off, colour and kind are the same for all four corners. They are turned on
  // again below, as the batches need them.
  glDisableVertexAttribArray(COLOR);
  glDisableVertexAttribArray(KIND);
  const float share = static_cast<float>(alpha) / 255;
  // The layer is premultiplied, so alpha scales the colours as well: 51 makes all four 0.2.
  glVertexAttrib4f(COLOR, share, share, share, share);
  // Glow takes away from the alpha but not from the colours: at 255 the layer covers nothing and
  // is purely added.
  glVertexAttrib4f(KIND, static_cast<float>(Shape::PICTURE), 0, glow, 0);
  glDrawArrays(GL_TRIANGLE_STRIP, static_cast<GLint>(list.Vertices().size()), 4);
  glEnableVertexAttribArray(COLOR);
  glEnableVertexAttribArray(KIND);
}

// Without areas the list is drawn in full; otherwise it runs once per area, clipped to it. Areas
// need `_runs` sorted for this very list, since Touches goes by its batch numbers.
void GraphicsCard::DrawCalls(const PaintList& list, Color background, uint32_t target,
                             std::span<const PixelArea> areas) {
  const Vector2 screen = list.Screen();
  glViewport(0, 0, static_cast<GLsizei>(screen.x), static_cast<GLsizei>(screen.y));
  glEnable(GL_BLEND);
  Upload(list, _hasManyPrograms ? _runs.Indices() : list.Indices());
  size_t depth = 0;
  const auto draw = [&](const PaintList::Batch& batch) {
    // Counts down so that unit 0 is the active one at the end: DrawLayer and the uploads bind
    // without choosing a unit. A page without a texture binds 0, so that none is left over from
    // the batch before.
    for (size_t i = batch.only ? 1 : PaintList::PAGES; i-- > 0;) {
      const auto page = _pages.find(batch.pages[i]);
      glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(i));
      glBindTexture(GL_TEXTURE_2D, page == _pages.end() ? 0 : page->second);
    }
    const Program& program = ProgramFor(batch);
    glUseProgram(program.id);
    glUniform2f(program.screen, screen.x, screen.y);
    SetBlend(batch.blend);
    PointAttributes(batch.firstVertex);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.indexCount), GL_UNSIGNED_SHORT,
                   reinterpret_cast<const void*>(batch.firstIndex * sizeof(uint16_t)));
  };
  const auto enter = [&] {
    // There is one target per depth, and layers that follow each other at the same depth share it.
    if (_layers.size() == depth) {
      _layers.emplace_back();
    }
    Prepare(_layers[depth], screen);
    glBindFramebuffer(GL_FRAMEBUFFER, _layers[depth].framebuffer);
    // Clearing is needed, as the target still holds its last use. It keeps to the clipped area,
    // too.
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    ++depth;
  };
  const auto leave = [&](uint8_t alpha, uint8_t glow) {
    // From here `depth` is the index of the layer that ends, and the one before it, or the target,
    // receives it.
    --depth;
    glBindFramebuffer(GL_FRAMEBUFFER, depth == 0 ? target : _layers[depth - 1].framebuffer);
    SetBlend(Blend::OVER);
    DrawLayer(_layers[depth], list, alpha, glow);
  };
  const std::vector<PaintList::Batch>& batches = _hasManyPrograms ? _runs.Batches() : list.Batches();
  const auto drawAll = [&](const PixelArea* area) {
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glClearColor(background.r, background.g, background.b, background.a);
    glClear(GL_COLOR_BUFFER_BIT);
    for (size_t i = 0; i < batches.size(); ++i) {
      const PaintList::Batch& batch = batches[i];
      switch (batch.kind) {
        case PaintList::Batch::Kind::TRIANGLES:
          // Only triangles are left out. Layers begin and end in any case, so that the depth stays
          // right.
          if (!area || _runs.Touches(i, *area)) {
            draw(batch);
          }
          break;
        case PaintList::Batch::Kind::BEGIN_LAYER:
          enter();
          break;
        case PaintList::Batch::Kind::END_LAYER:
          // An end without a beginning is passed over.
          if (depth > 0) {
            leave(batch.alpha, batch.glow);
          }
          break;
      }
    }
    // Layers that were left open still reach the target, at full strength.
    while (depth > 0) {
      leave(255, 0);
    }
  };
  if (areas.empty()) {
    drawAll(nullptr);
    return;
  }
  glEnable(GL_SCISSOR_TEST);
  for (const PixelArea& area : areas) {
    // OpenGL wants a corner and a size: an area from 32, 64 to 96, 160 becomes 32, 64, 64, 96.
    glScissor(area.left, area.bottom, area.right - area.left, area.top - area.bottom);
    drawAll(&area);
  }
  // Left on, it would clip the drawing that follows, such as the copy in DrawChanges.
  glDisable(GL_SCISSOR_TEST);
}

Bitmap GraphicsCard::TakePicture(const PaintList& list, Color background) {
  // Draw counts the rest of this target as well; Prepare has just reset it, so it is still there
  // to be read.
  Prepare(_picture, list.Screen());
  Draw(list, background, _picture.framebuffer);
  Bitmap bitmap(_picture.width, _picture.height);
  glBindFramebuffer(GL_FRAMEBUFFER, _picture.framebuffer);
  glReadPixels(0, 0, bitmap.width, bitmap.height, GL_RGBA, GL_UNSIGNED_BYTE, bitmap.pixels.data());
  // OpenGL's first row is the lowest, a Bitmap's the highest. Of five rows 0 and 4, then 1 and 3
  // change places, and the middle one stays.
  for (int y = 0; y < bitmap.height / 2; ++y) {
    std::swap_ranges(bitmap.Row(y), bitmap.Row(y) + bitmap.width, bitmap.Row(bitmap.height - 1 - y));
  }
  for (uint32_t& pixel : bitmap.pixels) {
    // Blending such as CUT lowers the alpha of the target as well, even over an opaque background,
    // so the picture is made opaque here.
    pixel |= 0xff000000u;
  }
  return bitmap;
}
