#pragma once

#include <filesystem>
#include <map>
#include <string>

namespace protocol::dic {
class Dictionaries;
}

namespace practice {

/// The game's tables from text files, "*.txtpb", in the order of their names. Some shorthands keep them
/// short:
///
/// - An asset's id says what it shows: "emoji/🐉", or whatever else `Bundles` knows. The table of assets is
/// made
///   from that.
/// - An asset without `content_resource_id` serves for all of its row's pictures that have none of their own.
/// - A date (`..._date`) below 100000000000 counts from now, in ms.
/// - "https://localhost:7444" stands for the content server, whose address is `uri`.
///
/// Throws, with file and line, if a text makes no sense.
protocol::dic::Dictionaries ReadStaticData(const std::filesystem::path& folder,
                                           const std::string& uri = "https://localhost:7444");

/// English texts and what they are in another language: a file like "Russian.json".
using Translation = std::map<std::string, std::string>;
Translation ReadTranslation(const std::filesystem::path& file);
/// The texts that have no translation stay.
void Translate(protocol::dic::Dictionaries& tables, const Translation& translation);

/// As the client downloads it.
std::string PackStaticData(const protocol::dic::Dictionaries& tables);

}  // namespace practice
