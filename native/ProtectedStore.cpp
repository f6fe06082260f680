/*
 * Keeps named secrets on disk, each encrypted with libsodium's XChaCha20-Poly1305, and opens them
 * again on demand. The constructor loads the key, or draws one at first use, and throws if it ends
 * up without one, so the other methods can rely on it. Values are not cached: `get` reads and
 * decrypts the file each time, and `set` rewrites or removes it. `keep` builds on both, and treats
 * an unreadable secret as an error where `get` returns an empty string.
 */
#include "native/ProtectedStore.h"

#include <sodium.h>

#include <algorithm>

#include "base/File.h"
#include "base/StartError.h"
#include "native/Bytes.h"

namespace salient {
namespace {

namespace fs = std::filesystem;

// A sealed file holds the nonce, the ciphertext and the tag, in that order. With 24 bytes of nonce
// and 16 of tag, a value of 10 bytes makes a file of 50.
constexpr size_t kNonceBytes = crypto_aead_xchacha20poly1305_ietf_NPUBBYTES;
constexpr size_t kTagBytes = crypto_aead_xchacha20poly1305_ietf_ABYTES;
constexpr const char* kSealedExtension = ".sealed";

/// What may only be unreadable is there.
bool isThere(const fs::path& file) {
    std::error_code ignored;
    // Only a definite "not found" counts as absent. A file whose status cannot be read, for lack
    // of permission say, counts as there, so callers do not draw a replacement over it.
    return fs::status(file, ignored).type() != fs::file_type::not_found;
}

/// Whether anything has been sealed here, which only the key that it was sealed with opens again.
bool holdsSecrets(const fs::path& folder) {
    std::error_code ignored;
    return std::ranges::any_of(fs::directory_iterator(folder, ignored),
                               [](const fs::path& file) { return file.extension() == kSealedExtension; });
}

base::StartError unusable(const std::string& file) {
    return base::StartError(
        "The file {} is missing, damaged or cannot be read, and the saved game cannot be found without it. Make it "
        "readable, put a copy back in its place, or begin anew in another folder with --home.",
        file);
}

}  // namespace

ProtectedStore::ProtectedStore(fs::path folder) : folder_(std::move(folder)) {
    static_assert(kKeyBytes == crypto_aead_xchacha20poly1305_ietf_KEYBYTES);
    bytes::prepareSodium();
    std::error_code ignored;  // A folder that cannot be used shows as a key that cannot.
    fs::create_directories(folder_, ignored);
    fs::permissions(folder_, fs::perms::owner_all, ignored);

    const fs::path keyFile = folder_ / "key";
    // A new key is drawn only in a folder without sealed files. If the key is gone but secrets
    // remain, the read below comes back empty and the constructor throws.
    if (!isThere(keyFile) && !holdsSecrets(folder_)) {
        std::string drawn(kKeyBytes, '\0');
        randombytes_buf(drawn.data(), drawn.size());
        base::writeFile(keyFile, drawn, base::FileAccess::OwnerOnly);
    }
    // Even a key just drawn is read back, so the one in use is the one the next start will find.
    const std::string key = base::readFile(keyFile).value_or("");
    if (key.size() != kKeyBytes) throw unusable(keyFile.string());
    std::ranges::copy(key, key_.begin());
}

std::string ProtectedStore::get(const std::string& name) const {
    const std::string sealed = base::readFile(fileOf(name)).value_or("");
    // Nothing sealed is shorter than 40 bytes, and the subtraction below would wrap around if it
    // were.
    if (sealed.size() < kNonceBytes + kTagBytes) return {};

    std::string value(sealed.size() - kNonceBytes - kTagBytes, '\0');
    const unsigned char* nonce = bytes::of(sealed);
    // The tag covers the ciphertext and the name, so a changed file, another key or another name
    // all fail here.
    const int failed = crypto_aead_xchacha20poly1305_ietf_decrypt(bytes::of(value), nullptr, nullptr,
                                                                  nonce + kNonceBytes, sealed.size() - kNonceBytes,
                                                                  bytes::of(name), name.size(), nonce, key_.data());
    return failed ? std::string() : value;
}

std::string ProtectedStore::keep(const std::string& name, std::string (*draw)()) {
    // The test is for the file, not for a readable value: a damaged secret must lead to the error
    // below, not be replaced by a new one.
    if (!isThere(fileOf(name))) set(name, draw());
    std::string value = get(name);
    if (value.empty()) throw unusable(fileOf(name).string() + " or the key beside it");
    return value;
}

void ProtectedStore::set(const std::string& name, const std::string& value) {
    if (value.empty()) {
        fs::remove(fileOf(name));
        return;
    }
    std::string sealed(kNonceBytes + value.size() + kTagBytes, '\0');
    // Each call draws a fresh nonce, because using one twice under the same key would break the
    // encryption.
    unsigned char* nonce = bytes::of(sealed);
    randombytes_buf(nonce, kNonceBytes);
    // The name is sealed in too, so that one secret's file cannot stand in for another's.
    crypto_aead_xchacha20poly1305_ietf_encrypt(nonce + kNonceBytes, nullptr, bytes::of(value), value.size(),
                                               bytes::of(name), name.size(), nullptr, nonce, key_.data());
    base::writeFile(fileOf(name), sealed, base::FileAccess::OwnerOnly);
}

fs::path ProtectedStore::fileOf(const std::string& name) const {
    // Hex digits keep a name with slashes or other special characters a valid file name: "ab"
    // becomes "6162.sealed".
    return folder_ / (bytes::hex({bytes::of(name), name.size()}) + kSealedExtension);
}

}  // namespace salient
