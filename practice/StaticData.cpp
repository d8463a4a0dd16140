/*
 * Merges all "*.txtpb" texts of a folder into one message of tables and completes it by
 * reflection. The texts must all be read before the walk, which fills in the assets of each row
 * and collects the asset ids it meets. Only when the walk is over are the collected ids added as
 * rows of the asset table.
 */
#include "practice/StaticData.h"

#include <google/protobuf/reflection.h>

#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>
#include <vector>

#include "engine/io/Compression.h"
#include "practice/Bundles.h"
#include "practice/ReadText.h"
#include "protocol/Dic.pb.h"
#include "protocol/Wire.h"

namespace practice {
namespace {

using namespace google::protobuf;
using protocol::dic::Dictionaries;

/// Gives the row's asset without a number to each of its resources that has none.
void SpreadAsset(Message& row) {
  const FieldDescriptor* field = row.GetDescriptor()->FindFieldByName("assets");
  const EnumDescriptor* resources = row.GetDescriptor()->FindEnumTypeByName("ContentResource");
  if (!field || !resources || field->message_type() != protocol::ContentResourceAsset::descriptor()) {
    return;
  }
  const Reflection& reflection = *row.GetReflection();
  const auto before = reflection.GetRepeatedFieldRef<protocol::ContentResourceAsset>(row, field);
  // A copy, since the field itself is cleared and refilled below.
  std::vector<protocol::ContentResourceAsset> given(before.begin(), before.end());
  const auto common = std::find_if(given.begin(), given.end(),
                                   [](const auto& asset) { return asset.content_resource_id() == 0; });
  if (common == given.end()) {
    return;
  }
  protocol::ContentResourceAsset spread = *common;
  given.erase(common);
  const auto assets = reflection.GetMutableRepeatedFieldRef<protocol::ContentResourceAsset>(&row, field);
  assets.Clear();
  for (const auto& asset : given) {
    assets.Add(asset);
  }
  // Assets with a number of their own come first, then the gaps in the order of the enum. With
  // values 0 to 3 and assets {0: a, 2: b} the row ends with b for 2, a for 1 and a for 3.
  for (int i = 0; i < resources->value_count(); ++i) {
    const auto number = static_cast<uint32_t>(resources->value(i)->number());
    const bool isGiven = std::any_of(given.begin(), given.end(), [number](const auto& asset) {
      return asset.content_resource_id() == number;
    });
    if (number && !isGiven) {
      spread.set_content_resource_id(number);
      assets.Add(spread);
    }
  }
}

/// Calls it for the message and all that it holds.
template <class F>
void ForEach(Message& message, const F& visit) {
  // The visit comes before the fields are listed, so what it adds to the message is walked too.
  visit(message);
  const Reflection& reflection = *message.GetReflection();
  std::vector<const FieldDescriptor*> fields;
  // Lists only fields that are set, so the mutable access below creates no empty messages.
  reflection.ListFields(message, &fields);
  for (const FieldDescriptor* field : fields) {
    if (field->cpp_type() != FieldDescriptor::CPPTYPE_MESSAGE || field->is_map()) {
      continue;
    }
    if (!field->is_repeated()) {
      ForEach(*reflection.MutableMessage(&message, field), visit);
      continue;
    }
    for (int i = 0; i < reflection.FieldSize(message, field); ++i) {
      ForEach(*reflection.MutableRepeatedMessage(&message, field, i), visit);
    }
  }
}

}  // namespace

Dictionaries ReadStaticData(const std::filesystem::path& folder) {
  std::vector<std::filesystem::path> files;
  for (const auto& entry : std::filesystem::directory_iterator(folder)) {
    if (entry.path().extension() == ".txtpb") {
      files.push_back(entry.path());
    }
  }
  // A directory is iterated in no particular order; sorting makes the result repeatable.
  std::sort(files.begin(), files.end());
  Dictionaries tables;
  for (const auto& file : files) {
    std::stringstream text;
    text << std::ifstream(file).rdbuf();
    ReadText(text.str(), file.filename().string(), tables);
  }
  // A set gives one row for an id that many rows use, in sorted order.
  std::set<std::string> used;
  ForEach(tables, [&](Message& row) {
    SpreadAsset(row);
    const FieldDescriptor* id = row.GetDescriptor()->FindFieldByName("asset_id");
    // Reflection may read a string only from a single string field, hence the checks on type and
    // repetition.
    if (id && id->type() == FieldDescriptor::TYPE_STRING && !id->is_repeated()) {
      used.insert(row.GetReflection()->GetString(row, id));
    }
  });
  for (const std::string& id : used) {
    auto* asset = tables.add_assets();
    asset->set_asset_id(id);
    asset->set_path(id);
    asset->set_asset_kind_id(AssetKind(id));
  }
  return tables;
}

std::string PackStaticData(const Dictionaries& tables) { return DeflateZlib(protocol::WriteMessage(tables)); }

}  // namespace practice
