/*
 * Builds the game's tables as one protobuf message from a folder of text files, and packs that
 * message for sending. ReadStaticData merges the files, then puts right addresses and dates field
 * by field, then walks the messages to spread assets and collect asset ids, and last adds one row
 * of the asset table for each id. The helpers find their fields by reflection, by name and type,
 * so a table whose fields follow the same names takes part without code of its own. Translate
 * changes tables that are already read, so it has to come before PackStaticData.
 */
#include "practice/content/StaticData.h"

#include <google/protobuf/reflection.h>

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>
#include <vector>

#include "engine/io/Compression.h"
#include "practice/content/Bundles.h"
#include "practice/server/ReadText.h"
#include "practice/server/WorldClock.h"
#include "protocol/Dic.pb.h"
#include "protocol/SetFields.h"
#include "protocol/Wire.h"

namespace practice {
namespace {

using namespace google::protobuf;
using protocol::dic::Dictionaries;

/// Gives the row's asset without a number to each of its resources that has none.
void SpreadAsset(Message& row) {
  // A row takes part only if it has assets of this message type and its own enum ContentResource.
  // Others stay as they are. The field must be a repeated one, since it is read as such below.
  const FieldDescriptor* field = row.GetDescriptor()->FindFieldByName("assets");
  const EnumDescriptor* resources = row.GetDescriptor()->FindEnumTypeByName("ContentResource");
  if (!field || !resources || field->message_type() != protocol::ContentResourceAsset::descriptor()) {
    return;
  }
  const Reflection& reflection = *row.GetReflection();
  const auto before = reflection.GetRepeatedFieldRef<protocol::ContentResourceAsset>(row, field);
  // A copy, because before is only a view of the field, which is cleared further down.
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
  // With the resources 0, 1 and 2 and the assets {0: a} and {2: b}, b stays and a is added for 1.
  // Number 0 means no resource, so it gets nothing.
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
  // The visit comes before the fields are listed, so whatever it adds to the message is walked
  // too, such as the copies that SpreadAsset makes.
  visit(message);
  const Reflection& reflection = *message.GetReflection();
  std::vector<const FieldDescriptor*> fields;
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

void CountDateFromNow(Message& message, const FieldDescriptor& field) {
  // In ms this is a little over three years, so a smaller number can only be meant as a distance:
  // 60000 becomes one minute from now, while a full present-day timestamp stays.
  constexpr uint64_t FIRST_DATE = 100'000'000'000;
  const uint64_t date = message.GetReflection()->GetUInt64(message, &field);
  if (date < FIRST_DATE) {
    message.GetReflection()->SetUInt64(&message, &field,
                                       date + static_cast<uint64_t>(WorldClock::UtcMillis()));
  }
}

/// Puts the content server's address where the usual one stands.
void SetAddress(Message& message, const FieldDescriptor& field, const std::string& uri) {
  // Only the beginning is exchanged, and the path behind it is kept. With the default uri the text
  // comes out unchanged.
  constexpr std::string_view USUAL = "https://localhost:7444";
  const std::string text = message.GetReflection()->GetString(message, &field);
  if (text.starts_with(USUAL)) {
    message.GetReflection()->SetString(&message, &field, uri + text.substr(USUAL.size()));
  }
}

/// The ids that stand in the fields of this name.
void Gather(const Message& row, const char* name, std::set<std::string>& ids) {
  // Rows without such a field, or where it is no string, add nothing. A single field that is unset
  // still adds its default text.
  const FieldDescriptor* field = row.GetDescriptor()->FindFieldByName(name);
  if (!field || field->type() != FieldDescriptor::TYPE_STRING) {
    return;
  }
  const Reflection& reflection = *row.GetReflection();
  if (!field->is_repeated()) {
    ids.insert(reflection.GetString(row, field));
    return;
  }
  for (int i = 0; i < reflection.FieldSize(row, field); ++i) {
    ids.insert(reflection.GetRepeatedString(row, field, i));
  }
}

}  // namespace

Dictionaries ReadStaticData(const std::filesystem::path& folder, const std::string& uri) {
  std::vector<std::filesystem::path> files;
  for (const auto& entry : std::filesystem::directory_iterator(folder)) {
    if (entry.path().extension() == ".txtpb") {
      files.push_back(entry.path());
    }
  }
  // A directory is listed in no particular order, and all files are read into the same tables, so
  // sorting makes the result repeatable.
  std::sort(files.begin(), files.end());
  Dictionaries tables;
  for (const auto& file : files) {
    std::stringstream text;
    text << std::ifstream(file).rdbuf();
    ReadText(text.str(), file.filename().string(), tables);
  }
  protocol::ForEachSetField(tables, [&](Message& message, const FieldDescriptor& field) {
    // The helpers use the reflection calls for single values, which must not be used on repeated
    // fields.
    if (field.is_repeated()) {
      return;
    }
    if (field.type() == FieldDescriptor::TYPE_STRING) {
      SetAddress(message, field, uri);
    } else if (field.type() == FieldDescriptor::TYPE_UINT64 && field.name().ends_with("_date")) {
      CountDateFromNow(message, field);
    }
  });
  // A set, so that an asset used by many rows gets one entry. The entries are added after the
  // walk, which would otherwise run over a list that is growing.
  std::set<std::string> used;
  ForEach(tables, [&](Message& row) {
    SpreadAsset(row);
    Gather(row, "asset_id", used);
    Gather(row, "track_asset_ids", used);
  });
  // A row may say that one of its pictures stays away.
  used.erase("");
  for (const std::string& id : used) {
    auto* asset = tables.add_assets();
    asset->set_asset_id(id);
    asset->set_path(id);
    asset->set_asset_kind_id(AssetKind(id));
  }
  return tables;
}

Translation ReadTranslation(const std::filesystem::path& file) {
  // Throws if the text is no JSON, or is anything but an object whose values are all strings.
  return nlohmann::json::parse(std::ifstream(file)).get<Translation>();
}

void Translate(Dictionaries& tables, const Translation& translation) {
  protocol::ForEachSetField(tables, [&](Message& message, const FieldDescriptor& field) {
    // The name alone decides, so each field with one of these names must be a single string. The
    // whole text has to match a key; parts of it are not looked up.
    const std::string& name = field.name();
    if (name != "message" && name != "title" && name != "nick") {
      return;
    }
    const Reflection& reflection = *message.GetReflection();
    const auto found = translation.find(reflection.GetString(message, &field));
    if (found != translation.end()) {
      reflection.SetString(&message, &field, found->second);
    }
  });
}

std::string PackStaticData(const Dictionaries& tables) { return DeflateZlib(protocol::WriteMessage(tables)); }

}  // namespace practice
