// The HTTP client and the updater, against a real web server.

#include <gtest/gtest.h>
#include <httplib.h>
#include <sodium.h>
#include <sys/stat.h>
#include <zip.h>

#include "base/File.h"
#include "native/Bytes.h"
#include "native/HttpClient.h"
#include "native/UpdateStage.h"
#include "native/Updater.h"
#include "tests/native/Peer.h"

namespace salient {
namespace {

namespace fs = std::filesystem;

// Serves pages from a map on a port that the system picks. The server answers on other threads, so
// publish() and the handler share a lock. Publishing a path again swaps the page for later
// requests.
class WebTest : public testing::Test {
protected:
    // Binding here makes the port known before listening starts. It needs server_, which is
    // therefore declared before port_.
    WebTest() : port_(server_.bind_to_any_port("127.0.0.1")) {
        server_.Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
            const std::lock_guard lock(mutex_);
            const auto page = pages_.find(request.path);
            if (page == pages_.end()) {
                response.status = 404;
            } else {
                response.set_content(page->second, "application/octet-stream");
            }
        });
        thread_ = std::jthread([this] { server_.listen_after_bind(); });
        // Waits, so that neither a request nor the destructor's stop() comes before the server
        // runs.
        test::repeatUntil([] {}, [this] { return server_.is_running(); });
    }
    // Destroying thread_ joins it, and listening ends only on stop(), so without this the join
    // would wait forever.
    ~WebTest() override { server_.stop(); }

    static std::string url(int port, const std::string& path) {
        return fmt::format("http://127.0.0.1:{}{}", port, path);
    }
    std::string url(const std::string& path) const { return url(port_, path); }

    std::string publish(const std::string& path, std::string body) {
        const std::lock_guard lock(mutex_);
        pages_[path] = std::move(body);
        return url(path);
    }

private:
    std::mutex mutex_;
    std::map<std::string, std::string> pages_;
    httplib::Server server_;
    int port_;
    // Declared last, so it is joined before the server, the pages and the lock that it uses go.
    std::jthread thread_;
};

using HttpClientTest = WebTest;

TEST_F(HttpClientTest, GivesTheStatusAndABoundedBody) {
    // The query is no part of request.path, so the first address finds /page. The huge body is one
    // byte over the limit and is dropped whole, not cut.
    const std::tuple<std::string, int, std::string> cases[] = {
        {publish("/page", "hello") + "?os=Linux|6", HttpStatus::kOk, "hello"},
        {url("/missing"), 404, ""},
        {publish("/huge", std::string(HttpClient::kMaxBody + 1, 'x')), HttpStatus::kTooLarge, ""},
        {url(test::Peer::kDeadPort, "/"), HttpStatus::kFailed, ""},
        {"file:///etc/passwd", HttpStatus::kFailed, ""},
    };
    HttpClient client;
    for (const auto& [address, status, body] : cases) {
        std::optional<std::pair<int, std::string>> answer;
        client.get(
            address, [&](int code, const std::string& text) { answer.emplace(code, text); }, 20);
        // deliver(0) lets no time pass for the client, so the limit of 20 cannot run out however
        // long the answer takes.
        test::repeatUntil([&] { client.deliver(0); }, [&] { return answer.has_value(); });
        EXPECT_EQ(*answer, std::pair(status, body)) << address;
    }
}

TEST_F(HttpClientTest, ASilentServerTimesOutOnTheLoopsTime) {
    const test::Peer silent;
    HttpClient client;
    std::vector<int> statuses;
    client.get(
        url(silent.port(), "/"), [&](int status, const std::string&) { statuses.push_back(status); }, 20);

    // 19 is short of the limit of 20, and one more reaches it. The deliver() after that must not
    // report the timeout again.
    client.deliver(19);
    EXPECT_EQ(client.unanswered(), 1);
    client.deliver(1);
    client.deliver(1);
    EXPECT_EQ(statuses, std::vector{HttpStatus::kTimedOut});
    EXPECT_EQ(client.unanswered(), 0);
}

// Runs updates from the web server over a home folder filled with the files in before. listener()
// writes either an error or the new version into outcome. installed() reads the whole folder back,
// so working files left behind by an update show up as a difference too.
class UpdaterTest : public WebTest {
protected:
    using Files = std::map<std::string, std::string>;
    using Outcome = std::variant<UpdateError, std::string>;

    UpdaterTest() {
        for (const auto& [name, content] : before) base::writeFile(home.path() / name, content);
    }

    // An entry named "res/link" is stored as a symbolic link.
    static std::string zip(const Files& files) {
        const base::TemporaryFolder folder;
        const fs::path path = folder.path() / "package.zip";
        zip_t* archive = zip_open(path.c_str(), ZIP_CREATE, nullptr);
        for (const auto& [name, content] : files) {
            const auto index =
                zip_file_add(archive, name.c_str(), zip_source_buffer(archive, content.data(), content.size(), 0), 0);
            // The Unix file mode sits in the upper 16 bits of the attributes; the entry's content
            // then is the link's target.
            if (name == "res/link")
                zip_file_set_external_attributes(archive, index, 0, ZIP_OPSYS_UNIX, unsigned{S_IFLNK} << 16);
        }
        // The contents are read only now, as zip_source_buffer() keeps just a pointer to them, so
        // files has to live until here.
        zip_close(archive);
        return base::readFile(path).value();
    }

    // The archive's one entry claims to unpack to `size` bytes.
    static std::string claimingSize(std::string archive, std::uint32_t size) {
        constexpr size_t kSizeInLocalHeader = 22;
        constexpr size_t kSizeInDirectory = 24;
        // Both headers are changed so that they agree. The archive starts with the entry's local
        // header, and the last PK\1\2 marks its directory entry. ZIP stores numbers in
        // little-endian order, so copying the bytes as they lie in memory relies on a machine of
        // that order.
        std::memcpy(&archive[kSizeInLocalHeader], &size, sizeof size);
        std::memcpy(&archive[archive.rfind("PK\1\2") + kSizeInDirectory], &size, sizeof size);
        return archive;
    }

    UpdateSource offer(const std::string& package, const std::string& version = "1.0.10") {
        std::array<unsigned char, crypto_hash_sha256_BYTES> digest{};
        crypto_hash_sha256(digest.data(), bytes::of(package), package.size());
        // The hash fits the package. By default 1.0.10 is offered over 1.0.9, which is newer by
        // its numbers but would be older if compared as text.
        const auto versionFile = fmt::format(R"({{"version":"{}","sha256":"{}"}})", version, bytes::hex(digest));
        return {publish("/package", package), publish("/version", versionFile), "1.0.9"};
    }

    UpdateListener listener() {
        return {[this](UpdateError error) { outcome = error; }, [this](int percent) { progress.push_back(percent); },
                [this](const std::string& version) { outcome = version; }};
    }

    Outcome run(const UpdateSource& source) {
        Updater updater(source, home.path(), listener());
        test::repeatUntil([&] { updater.deliver(); }, [&] { return updater.isFinished(); });
        // Takes the outcome out, so that the next run cannot pass on this one's; value() throws if
        // the updater finished without reporting anything.
        return std::exchange(outcome, std::nullopt).value();
    }

    Files installed() const {
        Files files;
        for (const auto& entry : fs::recursive_directory_iterator(home.path())) {
            if (!entry.is_directory()) files[entry.path().lexically_relative(home.path())] = *base::readFile(entry);
        }
        return files;
    }

    const Files before{{"res/kept.txt", "kept"}, {"res/maps/changed.txt", "old"}};
    const std::string good = zip({{"res/maps/changed.txt", "new"}, {"res/added.txt", "added"}});
    base::TemporaryFolder home;
    std::optional<Outcome> outcome;
    std::vector<int> progress;
};

TEST_F(UpdaterTest, LaysANewerPackageOverTheInstalledFiles) {
    EXPECT_EQ(run(offer(good)), Outcome("1.0.10"));
    EXPECT_EQ(installed(),
              (Files{{"res/added.txt", "added"}, {"res/kept.txt", "kept"}, {"res/maps/changed.txt", "new"}}));
    EXPECT_EQ(progress.front(), 0);
    EXPECT_EQ(progress.back(), 100);
    EXPECT_TRUE(std::ranges::is_sorted(progress));
}

TEST_F(UpdaterTest, WithNothingNewerThereIsNoProgress) {
    EXPECT_EQ(run(offer(good, "1.0.9")), Outcome(UpdateError::NoNewVersion));
    // The first number decides: 0 is less than 1, whatever follows.
    EXPECT_EQ(run(offer(good, "0.99")), Outcome(UpdateError::NoNewVersion));
    EXPECT_TRUE(progress.empty());
}

TEST_F(UpdaterTest, ARefusedUpdateLeavesEverythingAsItWas) {
    const auto expectRefusal = [&](const char* name, const UpdateSource& source, UpdateError error) {
        EXPECT_EQ(run(source), Outcome(error)) << name;
        EXPECT_EQ(installed(), before) << name;
    };
    const std::string bulky = zip({{"res/bulk", std::string(100'000, 'x')}});
    // These are offered with matching hashes, so it is their contents that are refused. The one
    // that climbs out also holds a proper entry, which must not be installed either. bulky unpacks
    // to 100,000 bytes, while the two false claims are 3.75 GiB and 10 bytes.
    const std::pair<const char*, std::string> packages[] = {
        {"not a zip", "PK but no more"},
        {"climbs out", zip({{"res/added.txt", "a"}, {"res/z/../../../evil", "x"}})},
        {"absolute", zip({{"/tmp/evil", "x"}})},
        {"beside the resources", zip({{"protected/key", "x"}})},
        {"link", zip({{"res/link", "/etc"}})},
        {"absurd size", claimingSize(bulky, 0xF0000000)},
        {"larger than it says", claimingSize(bulky, 10)},
    };
    for (const auto& [name, package] : packages) expectRefusal(name, offer(package), UpdateError::BadPackage);

    UpdateSource source = offer(good);
    // The version file still carries the hash of good, while the address now leads to another
    // readable zip.
    publish("/package", bulky);
    expectRefusal("swapped", source, UpdateError::WrongHash);
    source.packageUrl = url("/missing");
    expectRefusal("missing", source, UpdateError::Network);
    source = offer(good);
    source.trustedSha256 = "";
    expectRefusal("untrusted", source, UpdateError::WrongHash);
    // A bare version is no JSON, a list is no object, 2 is no string, and "2." lacks its last
    // number.
    for (const char* text : {"1.0.10", "[]", R"({"version":2,"sha256":""})", R"({"version":"2.","sha256":""})"}) {
        publish("/version", text);
        expectRefusal(text, source, UpdateError::BadVersionFile);
    }
}

TEST_F(UpdaterTest, AnInterruptedUpdateLeavesEverythingAsItWas) {
    test::Peer server;
    UpdateSource source = offer(good);
    source.packageUrl = url(server.port(), "/package");
    // Promises the full length but sends half, so the download stays open until the server hangs
    // up or the updater is destroyed.
    const std::string half =
        fmt::format("HTTP/1.1 200 OK\r\nContent-Length: {}\r\n\r\n{}", good.size(), good.substr(0, good.size() / 2));
    for (const bool serverLeaves : {true, false}) {
        // Otherwise the second round would see the first one's progress and not wait for its own.
        progress.clear();
        std::optional<Updater> updater(std::in_place, source, home.path(), listener());
        server.accept();
        server.write(half);
        test::repeatUntil([&] { updater->deliver(); }, [&] { return !progress.empty(); });
        if (serverLeaves) {
            server.hangUp();
            test::repeatUntil([&] { updater->deliver(); }, [&] { return updater->isFinished(); });
            EXPECT_EQ(outcome, Outcome(UpdateError::Network));
        }
        updater.reset();
        EXPECT_EQ(installed(), before);
    }
}

TEST_F(UpdaterTest, ACommitCutShortIsUndoneAtTheNextStart) {
    base::writeFile(home.path() / "update/res/added.txt", "added");
    // This is a commit stopped halfway: the old res is set aside and the new one is not yet in its
    // place. recover() has to put the old one back and clear away the rest.
    fs::rename(home.path() / "res", home.path() / "update/previous");
    UpdateStage::recover(home.path());
    EXPECT_EQ(installed(), before);
}

}  // namespace
}  // namespace salient
