#include "server/certificate.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/x509v3.h>
#include <sys/stat.h>

#include <ctime>
#include <memory>
#include <stdexcept>

#include "engine/base/files.h"

namespace {

constexpr long validDays = 800;
constexpr long renewDays = 30;

using Bio = std::unique_ptr<BIO, decltype(&BIO_free)>;
using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Certificate = std::unique_ptr<X509, decltype(&X509_free)>;

std::string textOf(BIO* bio) {
    char* data = nullptr;
    long size = BIO_get_mem_data(bio, &data);
    return {data, std::size_t(size)};
}

void addExtension(X509* certificate, int id, const char* value) {
    X509V3_CTX context;
    X509V3_set_ctx_nodb(&context);
    X509V3_set_ctx(&context, certificate, certificate, nullptr, nullptr, 0);
    X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, &context, id, value);
    if (!extension) throw std::runtime_error("certificate extension refused");
    X509_add_ext(certificate, extension, -1);
    X509_EXTENSION_free(extension);
}

ServerIdentity make() {
    Key key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    Certificate certificate(X509_new(), X509_free);
    std::uint64_t serial = 0;
    RAND_bytes(reinterpret_cast<unsigned char*>(&serial), sizeof serial);
    X509_set_version(certificate.get(), X509_VERSION_3);
    ASN1_INTEGER_set_uint64(X509_get_serialNumber(certificate.get()), serial >> 1);
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
    X509_time_adj_ex(X509_getm_notAfter(certificate.get()), validDays, 0, nullptr);
    X509_set_pubkey(certificate.get(), key.get());
    // Its own name each time: whoever trusts several finds them by name.
    std::string title = "local development server " + std::to_string(serial >> 1);
    X509_NAME* name = X509_get_subject_name(certificate.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>(title.c_str()), -1, -1, 0);
    X509_set_issuer_name(certificate.get(), name);
    addExtension(certificate.get(), NID_basic_constraints,
                 "critical,CA:FALSE");  // it vouches for nobody else
    addExtension(certificate.get(), NID_subject_alt_name, "DNS:localhost,IP:127.0.0.1");
    if (!key || !X509_sign(certificate.get(), key.get(), EVP_sha256()))
        throw std::runtime_error("the certificate could not be made");

    Bio certificateText(BIO_new(BIO_s_mem()), BIO_free), keyText(BIO_new(BIO_s_mem()), BIO_free);
    PEM_write_bio_X509(certificateText.get(), certificate.get());
    PEM_write_bio_PrivateKey(keyText.get(), key.get(), nullptr, nullptr, 0, nullptr, nullptr);
    return {textOf(certificateText.get()), textOf(keyText.get())};
}

bool usable(const ServerIdentity& identity) {
    Bio text(BIO_new_mem_buf(identity.certificate.data(), int(identity.certificate.size())), BIO_free);
    Certificate certificate(PEM_read_bio_X509(text.get(), nullptr, nullptr, nullptr), X509_free);
    std::time_t now = std::time(nullptr), soon = now + renewDays * 24 * 3600;
    // It begins in the future when the machine's clock was set back.
    return certificate && !identity.key.empty() &&
           X509_cmp_time(X509_get0_notBefore(certificate.get()), &now) < 0 &&
           X509_cmp_time(X509_get0_notAfter(certificate.get()), &soon) > 0;
}

}  // namespace

ServerIdentity serverIdentity(const std::string& folder) {
    ServerIdentity identity{readText(folder + "/certificate.pem"), readText(folder + "/key.pem")};
    if (usable(identity)) return identity;
    identity = make();
    mode_t before = umask(077);  // the key is for this user only
    writeFile(folder + "/key.pem", identity.key);
    umask(before);
    writeFile(folder + "/certificate.pem", identity.certificate);
    return identity;
}
