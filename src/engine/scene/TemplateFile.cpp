/*
 * Finds template files by name, parses them and notes which slots and placeholders they use.
 * `TemplateFiles` lists the folder at the start but reads a file only when it is first asked for.
 * A `TemplateFile` keeps its text, so that its document can be built again and offsets turned into
 * lines.
 */
#include "engine/scene/TemplateFile.h"

#include <algorithm>
#include <cctype>

#include "engine/io/WholeFile.h"

TemplateFile::TemplateFile(std::string name, std::string text)
    : _name(std::move(name)), _text(std::move(text)) {
  if (auto result = _document.load_buffer(_text.data(), _text.size()); !result) {
    _fault = result.description();
    _faultLine = LineAt(result.offset);
    _document.reset();
  } else {
    Collect(_document);
  }
}

pugi::xml_node TemplateFile::Root() const {
  // An empty document without a fault is parsed again from the kept text; one with a fault stays
  // empty.
  if (!_document.first_child() && _fault.empty()) {
    _document.load_buffer(_text.data(), _text.size());
  }
  return _document.first_child();
}

int TemplateFile::LineOf(pugi::xml_node node) const { return LineAt(node.offset_debug()); }

int TemplateFile::LineAt(std::ptrdiff_t offset) const {
  const auto end = _text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(_text));
  return 1 + static_cast<int>(std::count(_text.begin(), end, '\n'));
}

void TemplateFile::Collect(pugi::xml_node node) {
  if (std::string_view(node.name()) == "Slot") {
    _slots.emplace(node.attribute("name").value());
  }
  for (pugi::xml_attribute attribute : node.attributes()) {
    const std::string_view value = attribute.value();
    if (std::string_view(attribute.name()) == "if") {
      // The whole value of `if` is a name, without braces.
      _asked.emplace(value);
    }
    for (auto found = Placeholder::Next(value, 0); !found.name.empty();
         found = Placeholder::Next(value, found.end)) {
      _asked.emplace(found.name);
    }
  }
  for (pugi::xml_node child : node.children()) {
    Collect(child);
  }
}

// For "{name|Bob}!" this gives begin 0, end 10, the name "name" and the fallback "Bob". Braces
// that don't fit, as in "{1}" or "{a b}", are passed over as plain text. An empty name means that
// there are no more.
Placeholder Placeholder::Next(std::string_view text, size_t from) {
  const auto isLetter = [](char c) { return std::isalpha(static_cast<unsigned char>(c)); };
  const auto isNamePart = [](char c) { return std::isalnum(static_cast<unsigned char>(c)); };
  for (size_t begin = text.find('{', from); begin != text.npos; begin = text.find('{', begin + 1)) {
    size_t at = begin + 1;
    while (at < text.size() && isNamePart(text[at])) {
      ++at;
    }
    const size_t end = text.find('}', at);
    const bool hasFallback = at < text.size() && text[at] == '|';
    // A closing brace that was found also proves that `begin + 1` lies within the text.
    if (end != text.npos && isLetter(text[begin + 1]) && (end == at || hasFallback)) {
      const std::string_view fallback = hasFallback ? text.substr(at + 1, end - at - 1) : std::string_view();
      return {begin, end + 1, text.substr(begin + 1, at - begin - 1), fallback, hasFallback};
    }
  }
  return {};
}

TemplateFiles::TemplateFiles(const std::filesystem::path& folder) : _folder(folder) {
  std::error_code ignored;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, ignored)) {
    std::string path = entry.path().lexically_relative(folder).replace_extension().generic_string();
    // What lies in the folder itself are settings like the style file.
    if (entry.path().extension() != ".xml" || path.find('/') == path.npos) {
      continue;
    }
    const std::string name = entry.path().stem().string();
    // The path met first keeps the short name; the others can still be found by their full path.
    if (!_pathOfName.emplace(name, path).second) {
      _doubleNames.insert(name);
    }
    // Null stands for a file not read yet.
    _files.emplace(std::move(path), nullptr);
  }
}

const TemplateFile* TemplateFiles::Find(std::string_view name) {
  if (auto path = _pathOfName.find(name); path != _pathOfName.end()) {
    name = path->second;
  }
  auto found = _files.find(name);
  if (found == _files.end()) {
    return nullptr;
  }
  if (!found->second) {
    const std::string file = found->first + ".xml";
    // A file that can't be read counts as an empty text.
    found->second = std::make_unique<TemplateFile>(file, WholeFile::Read(_folder / file).value_or(""));
  }
  return found->second.get();
}

const TemplateFile* TemplateFiles::Find(std::string_view element, const TemplateFile& user) {
  const std::string& name = user.Name();
  // For the user "UI/Shop.xml" and the element "Button" this is "UI/Button". A neighbour in the
  // same folder thus wins over the short name.
  const std::string beside = name.substr(0, name.rfind('/') + 1) + std::string(element);
  return _files.contains(beside) ? Find(beside) : Find(element);
}

void TemplateFiles::Rest() {
  for (const auto& [path, file] : _files) {
    if (file) {
      file->Rest();
    }
  }
}

std::vector<std::string> TemplateFiles::Paths() const {
  std::vector<std::string> paths;
  for (const auto& [path, file] : _files) {
    paths.push_back(path);
  }
  return paths;
}
