/*
 * Makes a new P-256 key and a certificate signed with it for each object, and keeps both as PEM
 * text. Only the certificate is written to the file, which is removed with the object. Failures
 * noticed by `Check` come out of the constructor as one kind of exception.
 */
#include "practice/server/Identity.h"

#include <openssl/bio.h>
#include <openssl/ec.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/x509v3.h>
#include <unistd.h>

#include <fstream>
#include <memory>
#include <stdexcept>

namespace practice {
namespace {

struct Free {
  void operator()(EVP_PKEY* key) const { EVP_PKEY_free(key); }
  void operator()(X509* certificate) const { X509_free(certificate); }
  void operator()(X509_EXTENSION* extension) const { X509_EXTENSION_free(extension); }
  void operator()(BIO* bio) const { BIO_free(bio); }
};
template <class T>
using Owned = std::unique_ptr<T, Free>;

void Check(bool isDone) {
  if (!isDone) {
    throw std::runtime_error("Can't make a certificate");
  }
}

void AddExtension(X509* certificate, int kind, const char* value) {
  X509V3_CTX context;
  // Subject and issuer are the same, since the certificate signs itself.
  X509V3_set_ctx(&context, certificate, certificate, nullptr, nullptr, 0);
  const Owned<X509_EXTENSION> extension(X509V3_EXT_conf_nid(nullptr, &context, kind, value));
  // The certificate takes a copy, so the extension is freed here; -1 puts it at the end.
  Check(extension && X509_add_ext(certificate, extension.get(), -1));
}

Owned<X509> MakeCertificate(EVP_PKEY* key) {
  Owned<X509> certificate(X509_new());
  X509_set_version(certificate.get(), X509_VERSION_3);
  // Two servers of one name must not share a number.
  uint32_t number = 0;
  Check(RAND_bytes(reinterpret_cast<unsigned char*>(&number), sizeof(number)) == 1);
  ASN1_INTEGER_set_uint64(X509_get_serialNumber(certificate.get()), number);
  // Always: this machine's clock may be wrong, and set right in the middle of a game. Without a battery it
  // begins in 1970; the end is the date that means "none".
  Check(ASN1_TIME_set_string_X509(X509_getm_notBefore(certificate.get()), "19700101000000Z") == 1);
  Check(ASN1_TIME_set_string_X509(X509_getm_notAfter(certificate.get()), "99991231235959Z") == 1);
  X509_set_pubkey(certificate.get(), key);
  X509_NAME* name = X509_get_subject_name(certificate.get());
  X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_UTF8,
                             reinterpret_cast<const unsigned char*>("Practice server"), -1, -1, 0);
  X509_set_issuer_name(certificate.get(), name);
  // As an authority it can be the root that a client trusts; a path length of 0 allows no further
  // authority below it.
  AddExtension(certificate.get(), NID_basic_constraints, "critical,CA:TRUE,pathlen:0");
  // Clients compare the host with this entry rather than with the common name.
  AddExtension(certificate.get(), NID_subject_alt_name, "DNS:localhost");
  // Has to be last: the signature covers all that was set above.
  Check(X509_sign(certificate.get(), key, EVP_sha256()) > 0);
  return certificate;
}

template <class Write>
std::string ToText(Write write) {
  const Owned<BIO> bio(BIO_new(BIO_s_mem()));
  Check(write(bio.get()) == 1);
  char* text = nullptr;
  const long size = BIO_get_mem_data(bio.get(), &text);
  // The text belongs to the BIO, so it is copied before that is freed.
  return {text, static_cast<size_t>(size)};
}

std::filesystem::path TemporaryFile() {
  std::string path = (std::filesystem::temp_directory_path() / "practice-XXXXXX").string();
  // Replaces the X's in place and creates the file, so no other server gets the same name.
  const int file = mkstemp(path.data());
  Check(file >= 0);
  close(file);
  return path;
}

}  // namespace

Identity::Identity(std::filesystem::path file) : _file(file.empty() ? TemporaryFile() : std::move(file)) {
  const Owned<EVP_PKEY> key(EVP_EC_gen("P-256"));
  Check(key != nullptr);
  const Owned<X509> certificate = MakeCertificate(key.get());
  _certificate = ToText([&](BIO* bio) { return PEM_write_bio_X509(bio, certificate.get()); });
  _key = ToText([&](BIO* bio) {
    return PEM_write_bio_PrivateKey(bio, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
  });
  // Flushed within the check, or a full disk would show only when the stream closes, unnoticed.
  Check(static_cast<bool>(std::ofstream(_file) << _certificate << std::flush));
}

Identity::~Identity() {
  // A destructor must not throw, and the file may already be gone.
  std::error_code ignored;
  std::filesystem::remove(_file, ignored);
}

}  // namespace practice
