/*
 * Answers the client's downloads and posts over HTTPS from State, which the constructor fills
 * before the listening thread starts. The tables are kept once in English; Offer translates, packs
 * and names a copy for each language, and the handlers hand out these results. Bundles are made at
 * their first request and then kept. Posts go to a registered upload or form, other fetched paths
 * to a registered query or else a web page. One mutex guards what the server's threads share with
 * the owner, but not the tables themselves.
 */
#include "practice/content/ContentServer.h"

#include <fmt/chrono.h>
#include <httplib.h>

#include <algorithm>
#include <fstream>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <thread>

#include "engine/text/CultureInfo.h"
#include "framework/locale/GameLocalization.h"
#include "practice/content/Bundles.h"
#include "practice/content/StaticData.h"
#include "practice/server/Identity.h"
#include "practice/server/WorldClock.h"
#include "protocol/Dic.pb.h"
#include "protocol/RowContent.h"

namespace practice {
namespace {

/// Pages of the web that the game links to, beside those of things and monsters: path, title and text.
constexpr std::tuple<const char*, const char*, const char*> PAGES[] = {
    {"help", "Travel guide", "Match three stones or more."},
    {"news", "News from the isles", "The toad has been seen with a new hammer."},
    {"data", "Your data", "It never leaves this machine."},
    {"gladiators", "Lion's cup",
     "Four fight two by two, with 60 health each. The last one gets the prize, a right guess its share."},
    {"brawl", "Quick tournaments",
     "As soon as four have paid, they fight two by two, with 60 health each. Who wins twice gets the prize."},
};

// An empty title stands for no page at all: Find gives a default Page for an unknown path, and
// ShowPage then returns an empty text, which becomes a 404.
struct Page {
  std::string title;
  std::string text;
  /// The id of an asset, if it has one.
  std::string picture;
};
/// By their paths.
using Pages = std::map<std::string, Page>;

template <class Row>
Page PageOf(const Row& row,
            const google::protobuf::RepeatedPtrField<protocol::ContentResourceAsset>& assets) {
  const auto text = [&](std::uint32_t id) {
    const std::string* found = protocol::FindText(row.messages(), id);
    return found ? *found : "";
  };
  // Others stand for what moves.
  const auto picture = std::ranges::find_if(assets, [](const auto& asset) {
    return asset.asset_id().starts_with("pictures/") || asset.asset_id().starts_with("emoji/");
  });
  return {text(Row::TITLE), text(Row::DESCRIPTION), picture == assets.end() ? "" : picture->asset_id()};
}

/// Of what these tables hold, in their language.
Pages WritePages(const protocol::dic::Dictionaries& tables) {
  Pages pages;
  for (const auto& kind : tables.artikuls()) {
    pages[fmt::format("items/{}", kind.artikul_id())] = PageOf(kind, kind.assets());
  }
  for (const auto& monster : tables.monsters()) {
    const auto look = std::ranges::find(tables.aprs(), monster.apr_id(), &protocol::dic::AprDic::apr_id);
    pages[fmt::format("monsters/{}", monster.monster_id())] =
        look == tables.aprs().end() ? PageOf(monster, {}) : PageOf(monster, look->assets());
  }
  return pages;
}

std::string TextIn(const Translation& texts, const std::string& text) {
  const auto found = texts.find(text);
  return found == texts.end() ? text : found->second;
}

bool UseIdentity(SSL_CTX& context, const Identity& identity) {
  // The BIO reads the text in place without copying it, so the text has to live until the reader
  // has returned; here it does, as the call's argument.
  const auto read = [](const std::string& text, auto reader) {
    const std::unique_ptr<BIO, decltype(&BIO_free)> bio(
        BIO_new_mem_buf(text.data(), static_cast<int>(text.size())), &BIO_free);
    return reader(bio.get(), nullptr, nullptr, nullptr);
  };
  const std::unique_ptr<X509, decltype(&X509_free)> certificate(
      read(identity.Certificate(), PEM_read_bio_X509), &X509_free);
  const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(read(identity.Key(), PEM_read_bio_PrivateKey),
                                                                &EVP_PKEY_free);
  // The context takes its own references to both, so the unique pointers may free theirs on
  // return.
  return SSL_CTX_use_certificate(&context, certificate.get()) == 1 &&
         SSL_CTX_use_PrivateKey(&context, key.get()) == 1;
}

/// "" is for nobody. The client puts it between quotes.
std::string TokenOf(const httplib::Request& request) {
  const std::string header = request.get_header_value("Authorization");
  // With the header x "abc" the first quote is at 2 and the last at 6, so the token is the 6 - 2 -
  // 1 = 3 characters from 3 on. A header without quotes gives the empty token.
  const size_t begin = header.find('"');
  return begin == header.npos ? "" : header.substr(begin + 1, header.rfind('"') - begin - 1);
}

void SetText(httplib::Response& answer, const std::string& text) {
  answer.status = text.empty() ? 404 : 200;
  answer.set_content(text, text.starts_with('<') ? "text/html; charset=utf-8" : "application/json");
}

/// However long it is; the library itself refuses long ones.
ContentServer::Form ReadForm(const httplib::Request& request, const httplib::ContentReader& read) {
  ContentServer::Form form;
  if (request.is_multipart_form_data()) {
    // A part's header comes before its data, so this points at the newest entry by the time bytes
    // are appended to it.
    auto field = form.end();
    read(
        [&](const httplib::MultipartFormData& part) {
          field = form.emplace(part.name, "");
          return true;
        },
        [&](const char* data, size_t size) {
          field->second.append(data, size);
          return true;
        });
    return form;
  }
  std::string text;
  read([&](const char* data, size_t size) {
    text.append(data, size);
    return true;
  });
  // Only the beginning is compared, since a charset may follow the type. The body a=1&b=2 gives
  // two fields here, while another body, even an empty one, becomes a single field with an empty
  // name, where uploads look for their bytes.
  if (request.get_header_value("Content-Type").starts_with("application/x-www-form-urlencoded")) {
    httplib::detail::parse_query_text(text, form);
  } else {
    form.emplace("", std::move(text));
  }
  return form;
}

/// Ends the addresses of pictures and sounds, so that clients who keep them see what has changed.
std::string VersionOf(const std::filesystem::path& assets) {
  std::filesystem::file_time_type newest;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(assets)) {
    newest = std::max(newest, entry.last_write_time());
  }
  return fmt::format("@{:x}", static_cast<uint64_t>(newest.time_since_epoch().count()));
}

}  // namespace

struct ContentServer::State {
  State(const std::filesystem::path& root, std::shared_ptr<const Identity> madeIdentity)
      : assets(root / "assets"),
        identity(std::move(madeIdentity)),
        server([this](SSL_CTX& context) { return UseIdentity(context, *identity); }) {}

  /// Packs the tables in each language under a name of their own.
  void Offer() {
    // Counts the languages in the map's order, which is alphabetical: English gets 1 and Russian
    // 2.
    uint32_t locale = 0;
    for (const auto& [language, texts] : languages) {
      auto translated = tables;
      Translate(translated, texts);
      Pages written = WritePages(translated);
      for (const auto& [path, title, text] : PAGES) {
        written[path] = {TextIn(texts, title), TextIn(texts, text), ""};
      }
      translated.set_locale_id(++locale);
      const std::string packed = PackStaticData(translated);
      // Taken only now, so that downloads go on while the tables are translated and packed. Pages,
      // name and data of one language change together under it; the next language follows in its
      // own turn.
      const std::lock_guard lock(mutex);
      pages[language] = std::move(written);
      std::string& name = dataNames[language];
      // The name comes from the packed bytes, so equal bytes keep their name and changed ones get
      // another, bar a hash collision. Older entries stay in data, where a client that still holds
      // an older name finds them.
      name = fmt::format("practice-{:x}", std::hash<std::string>()(packed));
      data[name] = packed;
    }
  }
  void SendData(const std::string& name, httplib::Response& answer) {
    constexpr const char* KIND = "application/octet-stream";
    const std::lock_guard lock(mutex);
    const auto found = data.find(name);
    if (found == data.end()) {
      // An unknown name leaves isSpoilt alone: the flag is used up only by a download that exists.
      answer.status = 404;
    } else if (std::exchange(isSpoilt, false)) {
      // Announces the full size but writes half of it, such as 500 of 1000 bytes, and false then
      // breaks the connection off. The lambda holds its own copy of the half, since it runs after
      // the lock is released.
      answer.set_content_provider(found->second.size(), KIND,
                                  [half = found->second.substr(0, found->second.size() / 2)](
                                      size_t, size_t, httplib::DataSink& sink) {
                                    sink.write(half.data(), half.size());
                                    return false;
                                  });
    } else {
      answer.set_content(found->second, KIND);
    }
  }
  /// Drawn once.
  void SendBundle(const std::string& path, httplib::Response& answer) {
    std::unique_lock lock(mutex);
    auto found = bundles.find(path);
    if (found == bundles.end()) {
      // Drawing goes on without the lock, so that other requests needn't wait for it. Two threads
      // may then make the same bundle; emplace keeps the one that came first, and both send that.
      lock.unlock();
      // The version is cut off at the last @, so sounds/hit@1a becomes sounds/hit, but the bundle
      // is kept under the whole path. A path that gives no bundle is not remembered and is tried
      // again next time.
      auto bundle = MakeBundle(path.substr(0, path.rfind('@')), assets);
      if (!bundle) {
        answer.status = 404;
        return;
      }
      lock.lock();
      found = bundles.emplace(path, std::move(*bundle)).first;
    }
    answer.set_content(found->second, "application/zip");
  }

  /// "" if there is none.
  std::string ShowPage(const std::string& path, const std::string& language) {
    // Find copies the page under the lock, so a later Offer can't change it while the answer is
    // put together. A language that was never offered makes at() throw.
    const Page page = Find(pages.at(language), path);
    if (page.title.empty()) {
      return "";
    }
    constexpr std::string_view EMOJI = "emoji/";
    std::string picture;
    if (page.picture.starts_with(EMOJI)) {
      picture = page.picture.substr(EMOJI.size());
    } else if (!page.picture.empty()) {
      std::ifstream file(assets / (page.picture + ".svg"));
      picture.assign(std::istreambuf_iterator(file), {});
    }
    return fmt::format(
        "<!doctype html><meta charset=\"utf-8\"><title>{0}</title>"
        "<body style=\"font: 20px sans-serif; max-width: 30em; margin: 2em auto; text-align: center\">"
        "<div style=\"font-size: 96px\">{1}</div><h1>{0}</h1><p>{2}</p>",
        page.title, picture, page.text);
  }

  /// Who answers what comes to this path; none if nobody does.
  template <class Answer>
  Answer Find(const std::map<std::string, Answer>& answers, const std::string& path) {
    // The result is a copy, so the caller runs a handler after the lock is released. That lets a
    // handler call DataName or OnForm, which lock the same mutex and mustn't be entered with it
    // held.
    const std::lock_guard lock(mutex);
    const auto found = answers.find(path);
    return found == answers.end() ? Answer() : found->second;
  }

  const std::filesystem::path assets;
  // Has to stand before server: members are made in this order, and the server's constructor
  // already reads the certificate and key through it.
  const std::shared_ptr<const Identity> identity;
  httplib::SSLServer server;
  int port = 0;
  std::thread thread;
  protocol::dic::Dictionaries tables;
  std::map<std::string, Translation> languages{{"English", {}}};

  /// Guards what follows, which the server's threads read.
  std::mutex mutex;
  std::map<std::string, std::string> dataNames;
  std::map<std::string, std::string> data;
  /// By their language.
  std::map<std::string, Pages> pages;
  bool isSpoilt = false;
  std::map<std::string, std::string> bundles;
  std::map<std::string, std::function<std::string(const Form&)>> forms;
  std::map<std::string, std::function<std::string(const Form&, const std::string&)>> queries;
  std::map<std::string, std::function<int(const std::string&, const std::string&)>> uploads;
};

ContentServer::ContentServer(const std::filesystem::path& root, std::string gameServer, uint16_t port,
                             std::shared_ptr<const Identity> identity)
    : _state(std::make_unique<State>(root, identity ? std::move(identity) : std::make_shared<Identity>())) {
  httplib::SSLServer& server = _state->server;
  // Else nearly every answer comes 40 ms late.
  server.set_tcp_nodelay(true);
  // Connections are dear: the client keeps a few for hundreds of pictures.
  server.set_keep_alive_max_count(1000);
  // Binds now and listens only at the end, because the tables need the address and Uri needs the
  // port for it. A failed bind gives -1 and so the exception below.
  _state->port =
      port ? (server.bind_to_port("127.0.0.1", port) ? port : -1) : server.bind_to_any_port("127.0.0.1");
  if (_state->port <= 0) {
    throw std::runtime_error("The content server's port is taken");
  }

  // Its own address stands in the tables.
  const std::string uri = Uri();
  _state->tables = ReadStaticData(root / "practice/data", uri.substr(0, uri.size() - 1));
  _state->languages["Russian"] = ReadTranslation(root / "practice/data/Russian.json");
  const std::string version = VersionOf(_state->assets);
  for (auto& asset : *_state->tables.mutable_assets()) {
    asset.set_path(asset.asset_id() + version);
  }
  // By now the tables have their address and versions, and both languages are known. The thread
  // starts later, so no request finds data or pages empty.
  _state->Offer();

  // Patterns are tried in the order in which they are added, so these narrow ones must come before
  // the last Get, which would match their paths too.
  server.Get(fmt::format("/{}(.+)", DATA_PATH),
             [state = _state.get()](const httplib::Request& request, httplib::Response& answer) {
               state->SendData(request.matches[1].str(), answer);
             });
  server.Get(R"(/android/bundles/(.+)\.engine3d)",
             [state = _state.get()](const httplib::Request& request, httplib::Response& answer) {
               state->SendBundle(request.matches[1].str(), answer);
             });
  server.Get("/boot", [gameServer](const httplib::Request& request, httplib::Response& answer) {
    const nlohmann::ordered_json boot{{"endpoint", gameServer},
                                      {"server", "practice"},
                                      {"client_ip", request.remote_addr},
                                      {"country", "RU"}};
    answer.set_content(boot.dump(), "application/json");
  });
  // Those that the client ships with, as if they were today's.
  server.Get("/currency/rates.json",
             [file = root / "assets/Currencies.json"](const auto&, httplib::Response& answer) {
               auto rates = nlohmann::json::parse(std::ifstream(file));
               // Milliseconds are cut down to the seconds that gmtime takes, 5999 becoming 5. The
               // handler does this anew for each request.
               rates["updated"] = fmt::format("{:%FT%TZ}", fmt::gmtime(WorldClock::UtcMillis() / 1000));
               answer.set_content(rates.dump(), "application/json");
             });
  server.Post("/(.+)", [this](const httplib::Request& request, httplib::Response& answer,
                              const httplib::ContentReader& read) {
    const Form form = ReadForm(request, read);
    const auto upload = _state->Find(_state->uploads, request.matches[1].str());
    if (upload) {
      // The nameless field is what ReadForm makes of a body that is no form; without one the
      // upload gets empty bytes.
      const auto bytes = form.find("");
      answer.status =
          upload(bytes == form.end() ? "" : bytes->second, request.get_header_value("X-Auth-Token"));
    } else {
      SetText(answer, AnswerForm(request.matches[1].str(), form));
    }
  });
  // Whatever has no answer of its own above.
  server.Get("/(.+)", [state = _state.get()](const httplib::Request& request, httplib::Response& answer) {
    const std::string path = request.matches[1].str();
    // Queries are asked first, so a registered one hides a page of the same path.
    const auto answering = state->Find(state->queries, path);
    SetText(answer, answering ? answering(request.params, TokenOf(request))
                              : state->ShowPage(path, LanguageOf(request.get_param_value("language"))));
  });
  _state->thread = std::thread([&server] { server.listen_after_bind(); });
  // Before that it can't be stopped.
  while (!server.is_running()) {
    std::this_thread::yield();
  }
}

ContentServer::~ContentServer() {
  // Stopping makes listen_after_bind return, without which join would wait forever. Both must come
  // before State goes, since handlers use it and destroying a thread that is still joinable ends
  // the program.
  _state->server.stop();
  _state->thread.join();
}

std::string ContentServer::Uri() const { return "https://localhost:" + std::to_string(_state->port) + "/"; }
const std::filesystem::path& ContentServer::Certificate() const { return _state->identity->File(); }

std::string ContentServer::LanguageOf(const std::string& culture) {
  // An empty culture means English without a CultureInfo being made of it; otherwise Cyrillic
  // decides, not the Russian language alone.
  return !culture.empty() && GameLocalization::IsCyrillic(CultureInfo(culture)) ? "Russian" : "English";
}
std::string ContentServer::DataName(const std::string& language) const {
  const std::lock_guard lock(_state->mutex);
  return _state->dataNames.at(language);
}
std::string ContentServer::Translated(const std::string& text, const std::string& language) const {
  return TextIn(_state->languages.at(language), text);
}
const protocol::dic::Dictionaries& ContentServer::Tables() const { return _state->tables; }

void ContentServer::Change(const std::function<void(protocol::dic::Dictionaries&)>& change) {
  // Runs on the caller's thread without the mutex, so two changes must not run at once. If it
  // throws, Offer is skipped and clients go on getting the former data, though the tables keep
  // whatever was already altered.
  change(_state->tables);
  _state->Offer();
}

void ContentServer::SetParameter(const std::string& name, const std::string& value) {
  Change([&](protocol::dic::Dictionaries& tables) {
    auto& parameters = *tables.mutable_parameters();
    const auto found = std::find_if(parameters.begin(), parameters.end(),
                                    [&](const auto& parameter) { return parameter.name() == name; });
    if (found == parameters.end()) {
      throw std::runtime_error("There is no parameter '" + name + "'");
    }
    found->set_value(value);
  });
}

void ContentServer::OnForm(const std::string& path, std::function<std::string(const Form&)> answer) {
  const std::lock_guard lock(_state->mutex);
  _state->forms[path] = std::move(answer);
}

void ContentServer::OnQuery(const std::string& path,
                            std::function<std::string(const Form&, const std::string&)> answer) {
  const std::lock_guard lock(_state->mutex);
  _state->queries[path] = std::move(answer);
}

void ContentServer::OnUpload(const std::string& path,
                             std::function<int(const std::string&, const std::string&)> answer) {
  const std::lock_guard lock(_state->mutex);
  _state->uploads[path] = std::move(answer);
}

std::string ContentServer::AnswerForm(const std::string& path, const Form& form) const {
  const auto answer = _state->Find(_state->forms, path);
  return answer ? answer(form) : std::string();
}

void ContentServer::SpoilNext() {
  const std::lock_guard lock(_state->mutex);
  // Stays set until SendData is asked for a name it knows; two calls before that spoil one
  // download, not two.
  _state->isSpoilt = true;
}

}  // namespace practice
