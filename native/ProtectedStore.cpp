#include "native/ProtectedStore.h"

#include <sodium.h>

#include <algorithm>

#include "base/File.h"
#include "native/Bytes.h"

namespace salient {
namespace {

namespace fs = std::filesystem;

constexpr size_t kNonceBytes = crypto_aead_xchacha20poly1305_ietf_NPUBBYTES;
constexpr size_t kTagBytes = crypto_aead_xchacha20poly1305_ietf_ABYTES;

}  // namespace

ProtectedStore::ProtectedStore(fs::path folder) : folder_(std::move(folder)) {
    static_assert(kKeyBytes == crypto_aead_xchacha20poly1305_ietf_KEYBYTES);
    bytes::prepareSodium();
    fs::create_directories(folder_);
    fs::permissions(folder_, fs::perms::owner_all);

    const fs::path keyFile = folder_ / "key";
    std::string key = base::readFile(keyFile).value_or("");
    if (key.size() != kKeyBytes) {
        key.resize(kKeyBytes);
        randombytes_buf(key.data(), key.size());
        base::writeFile(keyFile, key, base::FileAccess::OwnerOnly);
    }
    std::ranges::copy(key, key_.begin());
}

std::string ProtectedStore::get(const std::string& name) const {
    const std::string sealed = base::readFile(fileOf(name)).value_or("");
    if (sealed.size() < kNonceBytes + kTagBytes) return {};

    std::string value(sealed.size() - kNonceBytes - kTagBytes, '\0');
    const unsigned char* nonce = bytes::of(sealed);
    const int failed = crypto_aead_xchacha20poly1305_ietf_decrypt(bytes::of(value), nullptr, nullptr,
                                                                  nonce + kNonceBytes, sealed.size() - kNonceBytes,
                                                                  bytes::of(name), name.size(), nonce, key_.data());
    return failed ? std::string() : value;
}

void ProtectedStore::set(const std::string& name, const std::string& value) {
    if (value.empty()) {
        fs::remove(fileOf(name));
        return;
    }
    std::string sealed(kNonceBytes + value.size() + kTagBytes, '\0');
    unsigned char* nonce = bytes::of(sealed);
    randombytes_buf(nonce, kNonceBytes);
    // The name is sealed in too, so that one secret's file cannot stand in for another's.
    crypto_aead_xchacha20poly1305_ietf_encrypt(nonce + kNonceBytes, nullptr, bytes::of(value), value.size(),
                                               bytes::of(name), name.size(), nullptr, nonce, key_.data());
    base::writeFile(fileOf(name), sealed, base::FileAccess::OwnerOnly);
}

fs::path ProtectedStore::fileOf(const std::string& name) const {
    return folder_ / (bytes::hex({bytes::of(name), name.size()}) + ".sealed");
}

}  // namespace salient
