/*
 * Answers a download path such as "emoji/X" with a zip that holds an index.json and the files it
 * speaks of. The folder before the first slash picks a row of KINDS, and the row decides whether
 * the name behind the slash tells what to draw or which file of the assets to read. AssetKind uses
 * the same table, so a new row counts for both.
 */
#include "practice/Bundles.h"

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>
#include <vector>

#include "engine/io/Compression.h"
#include "practice/EmojiPicture.h"
#include "protocol/DicAssets.pb.h"

namespace practice {
namespace {

using Json = nlohmann::json;
using Kind = protocol::dic::AssetDic;

constexpr int PICTURE_SIZE = 256;
constexpr int ATLAS_SIZE = 128;

struct KindRow {
  std::string_view folder;
  uint32_t kind;
  std::string_view bundleKind;
  std::string_view file;  // of the client's own
  std::string_view extension;
};
// An empty `file` means that the content is drawn from the name. Otherwise it is the folder below
// the assets.
constexpr KindRow KINDS[] = {
    {"emoji", Kind::IMAGE, "sprite", "", ""},
    {"atlas", Kind::ATLAS, "atlas", "", ""},
    {"textSprites", Kind::RICH_TEXT_SPRITE_ATLAS, "textSprites", "", ""},
    {"sounds", Kind::SOUND, "audio", "sounds", ".ogg"},
    {"figures", Kind::ANIMATION, "figure", "animations", ".json"},
};

const KindRow* FindKind(std::string_view path) {
  const auto folder = path.substr(0, path.find('/'));
  const auto* row = std::find_if(std::begin(KINDS), std::end(KINDS),
                                 [folder](const KindRow& kind) { return kind.folder == folder; });
  return row == std::end(KINDS) ? nullptr : row;
}

std::string Pack(const Json& index, std::string bytes) {
  return Zip({{"index.json", index.dump()}, {"file", std::move(bytes)}});
}

std::string MakePicture(const std::string& emoji) {
  return Pack({{{"kind", "texture"}, {"name", emoji}, {"file", "file"}},
               {{"kind", "sprite"}, {"name", emoji}, {"file", "file"}}},
              DrawEmoji({emoji}, PICTURE_SIZE));
}

// `names` is a list such as "a=X,b=Y": before "=" stands the sprite's name, behind it what is
// drawn. An entry without "=" is all name, and an empty string is drawn for it.
std::string MakeAtlas(std::string_view kind, const std::string& names) {
  std::vector<std::string> emoji;
  Json sprites = Json::array();
  std::stringstream entries(names);
  for (std::string entry; std::getline(entries, entry, ',');) {
    const size_t sign = std::min(entry.find('='), entry.size());
    // This must come before the push_back below: emoji.size() is still the entry's own index, so
    // the rects start at 0, 128, 256 in one row.
    sprites.push_back(
        {{"name", entry.substr(0, sign)}, {"rect", {ATLAS_SIZE * emoji.size(), 0, ATLAS_SIZE, ATLAS_SIZE}}});
    emoji.push_back(entry.substr(std::min(sign + 1, entry.size())));
  }
  return Pack({{{"kind", kind}, {"name", "atlas"}, {"file", "file"}, {"sprites", sprites}}},
              DrawEmoji(emoji, ATLAS_SIZE));
}

}  // namespace

uint32_t AssetKind(std::string_view id) {
  const KindRow* row = FindKind(id);
  return row ? row->kind : throw std::runtime_error("Nothing is called '" + std::string(id) + "'");
}

std::optional<std::string> MakeBundle(std::string_view path, const std::filesystem::path& assets) {
  const KindRow* row = FindKind(path);
  // Without a slash min() picks the last letter, and +1 leads to the end: the name is empty, and
  // nothing is made.
  const std::string name(path.substr(std::min(path.find('/'), path.size() - 1) + 1));
  if (!row || name.empty()) {
    return {};
  }
  if (row->file.empty()) {
    return row->kind == Kind::IMAGE ? MakePicture(name) : MakeAtlas(row->bundleKind, name);
  }
  // The name becomes part of a path on the disk, so one with a dot or a slash gets nothing.
  const bool isPlain = std::all_of(name.begin(), name.end(), [](char letter) {
    return std::isalnum(static_cast<uint8_t>(letter)) || letter == '-';
  });
  std::ifstream file(assets / row->file / (name + std::string(row->extension)), std::ios::binary);
  if (!isPlain || !file) {
    return {};
  }
  std::stringstream bytes;
  bytes << file.rdbuf();
  Json index = {{{"kind", row->bundleKind}, {"name", name}, {"file", "file"}}};
  if (row->kind != Kind::ANIMATION) {
    return Pack(index, bytes.str());
  }
  // The object that plays it.
  index.push_back(
      {{"kind", "object"}, {"name", name}, {"file", "player"}, {"tag", "Animations/Skeletal/Simple"}});
  // Pack takes a single file, but here the index speaks of two.
  return Zip({{"index.json", index.dump()},
              {"file", bytes.str()},
              {"player", "<Object with='FigureRenderer GameSkeletalAnimation'/>"}});
}

}  // namespace practice
