/*
 * Packs drawings in rows onto one sheet and renders them with librsvg at whatever size is asked
 * for. All drawings are added first; arranging them once then fixes the rows, the places and the
 * size of the sheet, on which both the shares and the rendering rest. Rows don't overlap, so
 * threads can render them side by side.
 */
#include "engine/motion/FigureSheet.h"

#include <fmt/format.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <numeric>

#include "engine/draw/CairoBitmap.h"
#include "engine/ShareWork.h"

namespace {

/// Between drawings, so that they don't mix where they are shown small.
constexpr float GAP = 6;

}  // namespace

size_t FigureSheet::Add(std::string drawing, const Rect& box) {
  // The box has to match too, since the same elements cut differently make another picture.
  const auto same = std::ranges::find_if(
      _drawings, [&](const Drawing& one) { return one.box == box && one.elements == drawing; });
  if (same == _drawings.end()) {
    _drawings.push_back({std::move(drawing), box, {0, 0, box.width * _scale, box.height * _scale}});
    return _drawings.size() - 1;
  }
  return static_cast<size_t>(same - _drawings.begin());
}

bool FigureSheet::Arrange() {
  std::vector<size_t> order(_drawings.size());
  std::iota(order.begin(), order.end(), 0);
  // With the tallest first, the drawing that opens a row sets its height and all that follow fit
  // in.
  std::ranges::stable_sort(order, std::greater(), [&](size_t i) { return _drawings[i].place.height; });
  float area = 0;
  float widest = 0;
  for (const Drawing& drawing : _drawings) {
    area += (drawing.place.width + GAP) * (drawing.place.height + GAP);
    widest = std::max(widest, drawing.place.width);
  }
  // Wide enough for the widest drawing, otherwise about a square with a tenth to spare. Four
  // drawings of 94 by 94 take 40,000 with their gaps, so there is room for 220: two to a row, on a
  // sheet of 200 by 200.
  const float room = std::max(widest + GAP, std::sqrt(area) * 1.1f);
  // Begins as if a row were full, so that the first drawing opens one.
  float end = room;
  float whole = 0;
  for (const size_t i : order) {
    Rect& place = _drawings[i].place;
    if (end + place.width + GAP > room) {
      const float top = _rows.empty() ? 0 : _rows.back().bottom;
      _rows.push_back({{}, top, top + place.height + GAP});
      end = 0;
    }
    // Half a gap on each side leaves a whole one between neighbours.
    place.x = end + GAP / 2;
    place.y = _rows.back().top + GAP / 2;
    end += place.width + GAP;
    whole = std::max(whole, end);
    _rows.back().drawings.push_back(i);
  }
  const float high = _rows.empty() ? 0 : _rows.back().bottom;
  // A sheet without any drawing fails here as well.
  if (!(whole > 0 && whole <= MAX_SIZE && high <= MAX_SIZE)) {
    return false;
  }
  width = static_cast<int>(std::ceil(whole));
  height = static_cast<int>(std::ceil(high));
  return true;
}

Rect FigureSheet::PlaceOf(size_t drawing) const {
  const Rect& place = _drawings[drawing].place;
  const Vector2 sheet{static_cast<float>(width), static_cast<float>(height)};
  // y runs down on the sheet but up in the result, so the edge with the greater y becomes the
  // lower one.
  return {place.x / sheet.x, 1 - place.Top() / sheet.y, place.width / sheet.x, place.height / sheet.y};
}

void FigureSheet::DrawOne(const Drawing& drawing, void* cairo) const {
  const Rect& box = drawing.box;
  // The box as viewBox makes librsvg map just this cutting onto the place on the sheet.
  const std::string page = fmt::format(
      R"(<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="{} {} {} {}">)",
      box.x, box.y, box.width, box.height);
  const std::string text = page + _shared + drawing.elements + "</svg>";
  RsvgHandle* handle =
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), nullptr);
  if (!handle) {
    // The rest is still worth seeing.
    return;
  }
  auto* context = static_cast<cairo_t*>(cairo);
  const RsvgRectangle place{drawing.place.x, drawing.place.y, drawing.place.width, drawing.place.height};
  cairo_save(context);
  // Keeps what reaches beyond the box from spilling over neighbours; the restore below lifts the
  // clip for the next drawing.
  cairo_rectangle(context, place.x, place.y, place.width, place.height);
  cairo_clip(context);
  rsvg_handle_render_document(handle, context, &place, nullptr);
  cairo_restore(context);
  g_object_unref(handle);
}

/// Several threads share the rows.
Bitmap FigureSheet::Draw(int toWidth, int toHeight) const {
  CairoBitmap to(toWidth, toHeight);
  const double across = static_cast<double>(toWidth) / width;
  const double down = static_cast<double>(toHeight) / height;
  // Adjoining rows round their common edge alike, so no line of pixels belongs to two threads: an
  // edge at 100 of 200, drawn 75 high, is 38 for both.
  const auto edge = [&](float y) { return std::min(toHeight, static_cast<int>(std::lround(y * down))); };
  std::atomic<size_t> next = 0;
  ShareWork(_rows.size(), [&](size_t) {
    // The shared counter hands each row to just one thread, and a quick thread takes more of them.
    for (size_t i = next++; i < _rows.size(); i = next++) {
      const int first = edge(_rows[i].top);
      const int count = edge(_rows[i].bottom) - first;
      if (count <= 0) {
        continue;
      }
      cairo_surface_t* surface = to.Rows(first, count);
      cairo_t* cairo = cairo_create(surface);
      // The surface begins at the row's first line, so the shift is in pixels and has to come
      // before the scaling.
      cairo_translate(cairo, 0, -first);
      cairo_scale(cairo, across, down);
      for (const size_t drawing : _rows[i].drawings) {
        DrawOne(_drawings[drawing], cairo);
      }
      cairo_destroy(cairo);
      cairo_surface_destroy(surface);
    }
  });
  return to.Take();
}
