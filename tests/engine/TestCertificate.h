/*
 * Builds a self-signed certificate for localhost in memory with OpenSSL and hands it and its key
 * out as PEM text. The constructor signs last, since the signature covers the fields set before
 * it. The object owns both pointers and frees them at its end.
 */
#pragma once

#include <openssl/pem.h>

#include <string>

namespace Engine {

/// A certificate that only this test trusts.
struct TestCertificate {
    TestCertificate() : key(EVP_RSA_gen(2048)), certificate(X509_new()) {
        // X.509 counts versions from zero, so 2 means version 3.
        X509_set_version(certificate, 2);
        ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
        // In seconds from now: valid from an hour ago until an hour ahead.
        X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_set_pubkey(certificate, key);
        X509_NAME* const name = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"), -1,
                                   -1, 0);
        // The same name as subject and issuer, signed with its own key, is what makes it
        // self-signed.
        X509_set_issuer_name(certificate, name);
        X509_sign(certificate, key, EVP_sha256());
    }
    ~TestCertificate() {
        X509_free(certificate);
        EVP_PKEY_free(key);
    }
    std::string Text() const {
        return Written([this](BIO* memory) { PEM_write_bio_X509(memory, certificate); });
    }
    std::string KeyText() const {
        return Written(
            [this](BIO* memory) { PEM_write_bio_PrivateKey(memory, key, nullptr, nullptr, 0, nullptr, nullptr); });
    }

    EVP_PKEY* key;
    X509* certificate;

private:
    static std::string Written(const auto& write) {
        BIO* const memory = BIO_new(BIO_s_mem());
        write(memory);
        char* text = nullptr;
        const long size = BIO_get_mem_data(memory, &text);
        // The bytes belong to the BIO, so they are copied before it is freed.
        const std::string copy(text, std::size_t(size));
        BIO_free(memory);
        return copy;
    }
};

}  // namespace Engine
