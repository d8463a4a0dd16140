/*
 * Makes bundles on request, each a zip whose index.json lists the objects in it and names the
 * entry that holds their bytes. The first folder of a path picks a row of KINDS, and the function
 * of that row makes the bundle from the rest of the path. Some kinds draw what the name itself
 * says, the others read files below the assets folder and may come back empty. AssetKind and
 * MakeBundle share the table, but an unknown folder makes the first throw and the second return
 * nothing.
 */
#include "practice/content/Bundles.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>
#include <vector>

#include "engine/io/Compression.h"
#include "engine/io/WholeFile.h"
#include "practice/content/Drawings.h"
#include "practice/content/EmojiPicture.h"
#include "protocol/DicAssets.pb.h"

namespace practice {
namespace {

using Json = nlohmann::json;
using Kind = protocol::dic::AssetDic;
using std::filesystem::path;
using Bundle = std::optional<std::string>;

// In pixels, for an emoji that stands alone; one in an atlas gets a square of ATLAS_SIZE.
constexpr int PICTURE_SIZE = 256;
constexpr int ATLAS_SIZE = 128;
/// Of a fight's field, which a stone fills.
constexpr int CELL_SIZE = 88;

// The bytes are stored as "file", so every object in an index passed here has to name that entry.
std::string Pack(const Json& index, std::string bytes) {
  return Zip({{"index.json", index.dump()}, {"file", std::move(bytes)}});
}

// Texture and sprite point to the same bytes, so either can be asked for by the emoji.
Bundle MakeEmoji(const std::string& emoji, const path&) {
  return Pack({{{"kind", "texture"}, {"name", emoji}, {"file", "file"}},
               {{"kind", "sprite"}, {"name", emoji}, {"file", "file"}}},
              DrawEmoji({emoji}, PICTURE_SIZE));
}

// Names come as "a=X,b=Y", where a and b are the sprites and X and Y what is drawn for them. The
// squares stand in one row: a begins at 0 and b at 128.
std::string MakeEmojiAtlas(std::string_view kind, const std::string& names) {
  std::vector<std::string> emoji;
  Json sprites = Json::array();
  std::stringstream entries(names);
  for (std::string entry; std::getline(entries, entry, ',');) {
    // Both limits keep substr within the entry, as it throws beyond the end. An entry without a
    // sign is all name, with an empty text to draw.
    const size_t sign = std::min(entry.find('='), entry.size());
    // Has to come before the emoji is added, because the number of those already there is the
    // place of this one.
    sprites.push_back(
        {{"name", entry.substr(0, sign)}, {"rect", {ATLAS_SIZE * emoji.size(), 0, ATLAS_SIZE, ATLAS_SIZE}}});
    emoji.push_back(entry.substr(std::min(sign + 1, entry.size())));
  }
  return Pack({{{"kind", kind}, {"name", "atlas"}, {"file", "file"}, {"sprites", sprites}}},
              DrawEmoji(emoji, ATLAS_SIZE));
}
Bundle MakeAtlas(const std::string& names, const path&) { return MakeEmojiAtlas("atlas", names); }
Bundle MakeTextSprites(const std::string& names, const path&) { return MakeEmojiAtlas("textSprites", names); }

Bundle MakePicture(const std::string& name, const path& assets) {
  auto bytes = WholeFile::Read(assets / "pictures" / (name + ".svg"));
  if (!bytes) {
    return {};
  }
  Json outline = Json::array();
  // Reads the bytes while they are still here; the return below moves them into the bundle.
  for (const Vector2 point : OutlineOf(*bytes)) {
    outline.push_back({point.x, point.y});
  }
  return Pack({{{"kind", "texture"}, {"name", name}, {"file", "file"}},
               {{"kind", "sprite"}, {"name", name}, {"file", "file"}, {"outline", outline}}},
              std::move(*bytes));
}

/// An atlas of the pictures in a folder whose names begin and end so. `add` is called with what stands
/// between, and with the picture, so wide or in its natural size.
template <class F>
Bundle MakePictureAtlas(const path& folder, std::string_view begin, std::string_view end, int width, F add) {
  std::vector<path> files;
  // With an error code a missing folder counts as an empty one and doesn't throw, so the answer is
  // no bundle.
  std::error_code isMissing;
  for (const auto& entry : std::filesystem::directory_iterator(folder, isMissing)) {
    const std::string name = entry.path().filename();
    if (name.starts_with(begin) && name.ends_with(end)) {
      files.push_back(entry.path());
    }
  }
  if (files.empty()) {
    return {};
  }
  // The order in which a folder is listed isn't fixed; sorted, the same files always give the same
  // page.
  std::sort(files.begin(), files.end());
  std::vector<std::string> names;
  std::vector<Bitmap> pictures;
  for (const path& file : files) {
    const std::string name = file.filename();
    // For "stone-red.svg" between "stone-" and ".svg", 13 - 6 - 4 = 3 letters are left: "red".
    // Whatever `add` does, it must add as many names as pictures, since the loop below pairs them
    // by their place.
    add(name.substr(begin.size(), name.size() - begin.size() - end.size()),
        DrawPicture(WholeFile::Read(file).value_or(""), width), names, pictures);
  }
  // What is drawn small mixes a picture's edge with what lies beside it.
  constexpr int GAP = 16;
  std::vector<Bitmap> spaced;
  for (const Bitmap& picture : pictures) {
    spaced.push_back(picture);
    // One pixel wide and GAP high, put below each picture, the last one included.
    spaced.emplace_back(1, GAP);
  }
  const Bitmap page = Stack(spaced);
  Json sprites = Json::array();
  // Rects are measured from the bottom of the page, while the first picture is at its top. Two
  // pictures of 88 make a page of 2 * (88 + 16) = 208, so this starts at 224, and they lie at 224
  // - 104 = 120 and at 16. The extra GAP is there because nothing lies above the first picture.
  int bottom = page.height + GAP;
  for (size_t i = 0; i < names.size(); ++i) {
    bottom -= pictures[i].height + GAP;
    sprites.push_back({{"name", names[i]}, {"rect", {0, bottom, pictures[i].width, pictures[i].height}}});
  }
  return Pack({{{"kind", "atlas"}, {"name", "atlas"}, {"file", "file"}, {"sprites", sprites}}}, page.ToPng());
}

Bundle MakeStones(const std::string& name, const path& assets) {
  return MakePictureAtlas(assets / "pictures" / name, "stone-", ".svg", CELL_SIZE,
                          [](const std::string& stone, Bitmap picture, auto& names, auto& pictures) {
                            // Three sprites come from each stone, and the names must stand in the
                            // order in which the pictures are added below.
                            names.insert(names.end(), {stone, stone + "_outline", stone + "_glow"});
                            // Rim and glow are made from the picture, so both must be ready before
                            // it is moved away.
                            Bitmap rim = MakeRim(picture);
                            Bitmap glow = MakeGlow(picture);
                            pictures.push_back(std::move(picture));
                            pictures.push_back(std::move(rim));
                            pictures.push_back(std::move(glow));
                          });
}

Bundle MakeEvening(const std::string& name, const path& assets) {
  const path folder = assets / "pictures" / name;
  return MakePictureAtlas(folder, "", "-dusk.svg", 0,
                          [&](const std::string& dusk, Bitmap picture, auto& names, auto& pictures) {
                            // A dusk picture goes by the name of its day picture. In the folder
                            // "sky", "cave-dusk.svg" becomes "sky/cave" if there is a "cave.svg",
                            // else "sky/cave-day".
                            const std::string day = exists(folder / (dusk + ".svg")) ? dusk : dusk + "-day";
                            names.push_back(name + "/" + day);
                            pictures.push_back(std::move(picture));
                          });
}

/// Where a picture lies in a view, how wide it is there, and in whose light.
struct Piece {
  std::string_view picture;
  int x, y, width;
  // The id of a filter in VIEW. Left empty, the picture keeps its own colours.
  std::string_view light = "near";
};
// Drawn in this order, each over those before it, so the sky has to be first and whatever floats
// in front comes last. A picture may be used more than once.
constexpr Piece EVENING[] = {{"sky-dusk", 0, 0, 1280, ""},       {"cloud-a-dusk", 560, 60, 330, ""},
                             {"cloud-c-dusk", 250, 40, 250, ""}, {"isle-spires", 470, 250, 130, "far"},
                             {"isle-keep", 60, 210, 160, "far"}, {"strip-a-dusk", 0, 420, 1280, ""},
                             {"strip-b-dusk", 0, 480, 1280, ""}, {"isle-home", 620, 214, 521},
                             {"meadow", 620, 214, 521},          {"waterfall", 829, 352, 38},
                             {"school", 645, 138, 106},          {"cave", 951, 200, 103},
                             {"tree-trunk", 756, 138, 253},      {"tree-bloom", 756, 80, 253},
                             {"fruit", 830, 106, 26, ""},        {"fruit", 914, 123, 26, ""},
                             {"fruit", 784, 141, 26, ""},        {"fruit", 863, 166, 26, ""},
                             {"fruit", 961, 164, 26, ""},        {"shop", 689, 239, 114},
                             {"arena", 876, 262, 131},           {"glow", 664, 196, 70, ""},
                             {"glow", 706, 278, 80, ""},         {"glow", 905, 290, 74, ""},
                             {"petals", 540, 250, 320, ""}};
// Only the beginning: MakeView adds the pieces and the closing tag. The filters multiply red,
// green and blue, "far" more strongly for the first two than "near".
constexpr std::string_view VIEW = R"(<svg xmlns="http://www.w3.org/2000/svg" width="1280" height="720">
<filter id="near" color-interpolation-filters="sRGB"><feColorMatrix values=".9 0 0 0 0 0 .72 0 0 0 0 0 .86 0 0 0 0 0 1 0"/></filter>
<filter id="far" color-interpolation-filters="sRGB"><feColorMatrix values=".72 0 0 0 0 0 .55 0 0 0 0 0 .85 0 0 0 0 0 1 0"/></filter>
)";

/// The picture as a part of a larger one, in which its names must stay its own.
std::string PartOf(std::string picture, const Piece& piece, size_t number) {
  // In piece 3, id="a" becomes id="p3a", and url(#a) and href="#a" change with it. Otherwise two
  // pictures with the same id, or one used twice, would take each other's gradients and shapes.
  for (const std::string_view name : {"id=\"", "url(#", "href=\"#"}) {
    for (size_t at = 0; (at = picture.find(name, at)) != picture.npos; at += name.size()) {
      picture.insert(at + name.size(), fmt::format("p{}", number));
    }
  }
  // Finds the first such attribute, which has to be that of the picture's outermost element. The
  // number ends at the closing quote; 0 means that there is none.
  const auto sizeOf = [&picture](std::string_view side) {
    const size_t at = picture.find(side);
    return at == picture.npos ? 0.0 : std::strtod(picture.c_str() + at + side.size(), nullptr);
  };
  // The space in front keeps stroke-width from being taken for the width.
  const double width = sizeOf(" width=\"");
  // A picture 212 wide in a piece of 106 is scaled by 0.5. Without a width it keeps its size, and
  // nothing is divided by zero.
  const double scale = width > 0 ? piece.width / width : 1;
  // Put together after the renaming above, so it still names the filter of the view and not one of
  // the piece.
  const std::string light = piece.light.empty() ? "" : fmt::format(" filter=\"url(#{})\"", piece.light);
  return fmt::format("<g transform=\"translate({} {}) scale({:.4f})\"{}>{}</g>\n", piece.x, piece.y, scale,
                     light, picture);
}

Bundle MakeView(const std::string& name, const path& assets) {
  if (name != "evening") {
    return {};
  }
  std::string view(VIEW);
  size_t number = 0;
  for (const Piece& piece : EVENING) {
    const path file = assets / "pictures/sky" / (std::string(piece.picture) + ".svg");
    // A missing file leaves an empty group and the rest of the view is still made. The number
    // grows for each piece, so a picture that comes again gets other ids.
    view += PartOf(WholeFile::Read(file).value_or(""), piece, ++number);
  }
  return Pack({{{"kind", "texture"}, {"name", name}, {"file", "file"}},
               {{"kind", "sprite"}, {"name", name}, {"file", "file"}}},
              view + "</svg>");
}

Bundle MakeSound(const std::string& name, const path& assets) {
  auto bytes = WholeFile::Read(assets / "sounds" / (name + ".ogg"));
  return bytes ? Pack({{{"kind", "audio"}, {"name", name}, {"file", "file"}}}, std::move(*bytes)) : Bundle();
}

/// With the object that plays it.
Bundle MakeAnimation(const std::string& name, const path& assets, const std::string& tag, auto writePlayer) {
  // If both files exist, the drawing wins over the JSON.
  for (const char* extension : {".svg", ".json"}) {
    const auto bytes = WholeFile::Read(assets / "animations" / (name + extension));
    if (bytes) {
      // Not made by Pack, because the object needs an entry of its own, "player", beside the
      // figure's bytes.
      const Json index = {{{"kind", "figure"}, {"name", name}, {"file", "file"}},
                          {{"kind", "object"}, {"name", name}, {"file", "player"}, {"tag", tag}}};
      return Zip({{"index.json", index.dump()}, {"file", *bytes}, {"player", writePlayer(*bytes)}});
    }
  }
  return {};
}

/// Where it takes presses. Effects, which don't wait for any, have no "idle".
std::string ColliderOf(const std::string& figure) {
  // The caller leaves the quote of its `with` attribute open, and each return here has to close
  // it. A figure in JSON must have whole numbers "w" and "h", which become the size of its box.
  if (figure.starts_with('{')) {
    const Json page = Json::parse(figure);
    return fmt::format(" BoxCollider' size='{} {}'", page["w"].get<int>(), page["h"].get<int>());
  }
  if (figure.find("name=\"idle\"") == std::string::npos) {
    return "'";
  }
  // Corners are joined as "x y|x y", with no bar before the first.
  std::string points;
  for (const Vector2 point : OutlineOf(figure)) {
    points += fmt::format("{}{} {}", points.empty() ? "" : "|", point.x, point.y);
  }
  return " PolygonCollider' points='" + points + "'";
}

Bundle MakeFigure(const std::string& name, const path& assets) {
  // An effect without "idle" ends up as <Object with='FigureRenderer GameSkeletalAnimation'/>.
  return MakeAnimation(name, assets, "Animations/Skeletal/Simple", [](const std::string& figure) {
    return "<Object with='FigureRenderer GameSkeletalAnimation" + ColliderOf(figure) + "/>";
  });
}
// The figure's bytes have no influence on this player, and it gets no collider.
Bundle MakeCanvasFigure(const std::string& name, const path& assets) {
  return MakeAnimation(name, assets, "Animations/SkeletalUi/Simple",
                       [](const std::string&) { return "<FigureGraphic with='GameSkeletalUiAnimation'/>"; });
}

struct KindRow {
  std::string_view folder;
  uint32_t kind;
  Bundle (*make)(const std::string& name, const path& assets);
  /// What its name says is drawn; else it belongs to files.
  bool isText = false;
};
constexpr KindRow KINDS[] = {
    {"emoji", Kind::IMAGE, MakeEmoji, true},
    {"atlas", Kind::ATLAS, MakeAtlas, true},
    {"textSprites", Kind::RICH_TEXT_SPRITE_ATLAS, MakeTextSprites, true},
    {"pictures", Kind::IMAGE, MakePicture},
    {"views", Kind::IMAGE, MakeView},
    {"stones", Kind::ATLAS, MakeStones},
    {"evening", Kind::ATLAS, MakeEvening},
    {"sounds", Kind::SOUND, MakeSound},
    {"figures", Kind::ANIMATION, MakeFigure},
    {"canvas", Kind::ANIMATION, MakeCanvasFigure},
};

const KindRow* FindKind(std::string_view path) {
  // Without a slash the whole path is taken as the folder, so "emoji" alone finds its row too.
  const auto folder = path.substr(0, path.find('/'));
  const auto* row = std::find_if(std::begin(KINDS), std::end(KINDS),
                                 [folder](const KindRow& kind) { return kind.folder == folder; });
  return row == std::end(KINDS) ? nullptr : row;
}

}  // namespace

// Looks at the folder only; whether the asset itself can be made is not checked.
uint32_t AssetKind(std::string_view id) {
  const KindRow* row = FindKind(id);
  return row ? row->kind : throw std::runtime_error("Nothing is called '" + std::string(id) + "'");
}

std::optional<std::string> MakeBundle(std::string_view path, const std::filesystem::path& assets) {
  const KindRow* row = FindKind(path);
  // "pictures/sky/cave" gives "sky/cave". Without a slash the start is the end of the path, so the
  // name is empty and is refused below; an empty path comes out the same, as size() - 1 wraps
  // around and the + 1 brings it back to 0.
  const std::string name(path.substr(std::min(path.find('/'), path.size() - 1) + 1));
  // Without dots nothing leads out of the folder.
  const bool isPlain = std::all_of(name.begin(), name.end(), [](char letter) {
    // The cast is needed because isalnum is undefined for negative values, which the bytes of
    // other alphabets can be.
    return std::isalnum(static_cast<uint8_t>(letter)) || letter == '-' || letter == '/';
  });
  // Kinds drawn from text take any characters, emoji and commas among them, since their functions
  // leave the assets folder alone. The row is checked first, as the rest reads from it.
  return row && !name.empty() && (row->isText || isPlain) ? row->make(name, assets) : Bundle();
}

}  // namespace practice
