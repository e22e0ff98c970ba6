#pragma once

#include <string>
#include <vector>

// Puts values at numbered places, so that a pattern may change their order:
//
//     StringBuilder("#1 and #0").add(1).add(2).build()    "2 and 1"
//
// "##" is one "#". A place without a value stays empty.
class StringBuilder {
  public:
    explicit StringBuilder(const char* pattern) { format(pattern); }
    StringBuilder& format(const char* pattern);

    // With a printf format for the one number, which stands in the code.
    StringBuilder& add(int value, const char* format = nullptr);
    StringBuilder& add(unsigned value, const char* format = nullptr);
    StringBuilder& add(long long value, const char* format = nullptr);
    StringBuilder& add(unsigned long long value, const char* format = nullptr);
    StringBuilder& add(long value, const char* format = nullptr) { return add(static_cast<long long>(value), format); }
    StringBuilder& add(float value, const char* format = nullptr);
    StringBuilder& add(const std::string& value);

    std::string build() const;

  private:
    struct Segment {
        std::string text;
        int argument;  // behind the text; -1 for none
    };
    std::vector<Segment> m_segments;
    std::vector<std::string> m_arguments;
};
