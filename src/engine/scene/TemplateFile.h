#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>

/// One template file as it was read, or the text of a test.
class TemplateFile {
 public:
  /// `name` as mistakes call it, "Prefabs/UI/Windows/Bank/BankWindow.xml".
  TemplateFile(std::string name, std::string text);
  TemplateFile(const TemplateFile&) = delete;

  const std::string& Name() const { return _name; }
  /// None if the text is no XML; then `Fault` and `FaultLine` tell why.
  pugi::xml_node Root() const;
  /// Gives back the memory of what was read, many times that of the text, until `Root` is asked for again.
  void Rest() { _document.reset(); }
  const std::string& Fault() const { return _fault; }
  int FaultLine() const { return _faultLine; }
  int LineOf(pugi::xml_node node) const;
  /// Whether `{name}` or `if="name"` stands somewhere in it: then the attribute is this file's own and not
  /// one of its root.
  bool Asks(std::string_view attribute) const { return _asked.contains(attribute); }
  /// Whether `<Slot name="...">` stands in it; the plain `<Slot/>` has no name.
  bool HasSlot(std::string_view name) const { return _slots.contains(name); }
  bool HasSlots() const { return !_slots.empty(); }

 private:
  int LineAt(std::ptrdiff_t offset) const;
  void Collect(pugi::xml_node node);

  std::string _name;
  std::string _text;
  std::string _fault;
  int _faultLine = 0;
  mutable pugi::xml_document _document;
  std::set<std::string, std::less<>> _asked;
  std::set<std::string, std::less<>> _slots;
};

/// The next `{title}` or `{title|default}` at or behind `from`; none if `name` is empty. Other braces are
/// text.
struct Placeholder {
  size_t begin = 0;
  size_t end = 0;
  std::string_view name;
  std::string_view fallback;
  bool hasFallback = false;

  static Placeholder Next(std::string_view text, size_t from);
};

/// All template files of a folder, each read when it is first asked for.
class TemplateFiles {
 public:
  explicit TemplateFiles(const std::filesystem::path& folder);

  /// By path without ending, or by the file's name alone. None if there is no such file.
  const TemplateFile* Find(std::string_view name);
  /// The one that an element of `user` names: first in the same folder, then anywhere.
  const TemplateFile* Find(std::string_view element, const TemplateFile& user);
  /// Whether several files in other folders have this name, so that nobody knows which is meant.
  bool IsDouble(std::string_view name) const { return _doubleNames.contains(name); }
  bool Has(std::string_view name) const { return _files.contains(name) || _pathOfName.contains(name); }
  /// No node may be in use.
  void Rest();
  /// Paths without ending, in order.
  std::vector<std::string> Paths() const;

 private:
  std::filesystem::path _folder;
  std::map<std::string, std::unique_ptr<TemplateFile>, std::less<>> _files;
  std::map<std::string, std::string, std::less<>> _pathOfName;
  std::set<std::string, std::less<>> _doubleNames;
};
