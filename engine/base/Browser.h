#pragma once

#include <string>
#include <vector>

namespace engine {

/// Opens an http or https address in the system's browser. False for any other address, or when there
/// is no browser.
bool OpenInBrowser(const std::string& address);

/// For tests: while one of these lives, addresses are noted instead of opened.
class BrowserRecorder {
public:
    BrowserRecorder();
    ~BrowserRecorder();
    BrowserRecorder(const BrowserRecorder&) = delete;
    BrowserRecorder& operator=(const BrowserRecorder&) = delete;

    std::vector<std::string> opened;
};

} // namespace engine
