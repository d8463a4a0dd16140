#pragma once

#include <filesystem>
#include <string>

namespace protocol::dic {
class Dictionaries;
}

namespace practice {

/// The game's tables from text files, "*.txtpb", in the order of their names. Two shorthands keep them short:
///
/// - An asset's id says what it shows: "emoji/🐉", or a path that `Bundles` knows. The table of assets is made
///   from that.
/// - An asset without `content_resource_id` serves for all of its row's pictures that have none of their own.
///
/// Throws, with file and line, if a text makes no sense.
protocol::dic::Dictionaries ReadStaticData(const std::filesystem::path& folder);

/// As the client downloads it.
std::string PackStaticData(const protocol::dic::Dictionaries& tables);

}  // namespace practice
