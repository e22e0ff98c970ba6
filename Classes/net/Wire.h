#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <limits>
#include <map>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "net/IMsg.h"
#include "utils/Utf8.h"

// The wire describes a message body once, in wire order, for reading and for writing:
//
//     void body(auto& wire) { wire(themeId, chars<32>(key), list<uint8_t>(lines)); }
//
// Numbers travel in their own width, little-endian; bool in one byte; std::string with a 32-bit length in front;
// std::array as its elements; a record as its own body. Everything else is said with one of the words below.

namespace wire {

template <int N, class Text>
struct Chars {
    Text& text;
};
template <class Text>
struct String16 {
    Text& text;
};
template <class Number>
struct Decimal64 {
    Number& value;
};
template <int N>
struct Reserved {};
template <class Count, class Items>
struct List {
    Items& items;
};
template <class Count, class Items>
struct CountOf {
    Items& items;
};
template <class Items>
struct ItemsOf {
    Items& items;
};
template <class Rows, class Columns, class Items>
struct Grid {
    const Rows& rows;
    const Columns& columns;
    Items& items;

    int64_t cells() const { return rows > 0 && columns > 0 ? int64_t{rows} * columns : 0; }
};
template <class Count, class Map, class Key, class Keep>
struct MapList {
    Map& records;
    Key key;
    Keep keep;
};
struct OneIsTrue {
    bool& flag;
};

}  // namespace wire

// Exactly N bytes of text, filled up with zeros; N bytes of text have no terminator, and may end in half a letter,
// which isn't read.
template <int N, class Text>
wire::Chars<N, Text> chars(Text& text) {
    return {text};
}
// Text with an unsigned 16-bit length in front.
template <class Text>
wire::String16<Text> string16(Text& text) {
    return {text};
}
// A 64-bit number as a string of its decimal digits.
template <class Number>
wire::Decimal64<Number> decimal64(Number& value) {
    return {value};
}
// Bytes that nobody reads, zero when written.
template <int N>
wire::Reserved<N> reserved() {
    return {};
}
// A count of the given width, then that many elements.
template <class Count, class Items>
wire::List<Count, Items> list(Items& items) {
    return {items};
}
// For lists whose count does not stand right in front of them: first the count, later the elements.
template <class Count, class Items>
wire::CountOf<Count, Items> countOf(Items& items) {
    return {items};
}
template <class Items>
wire::ItemsOf<Items> itemsOf(Items& items) {
    return {items};
}
// As many elements as two other fields say. Writing a list of another length fails.
template <class Rows, class Columns, class Items>
wire::Grid<Rows, Columns, Items> grid(const Rows& rows, const Columns& columns, Items& items) {
    return {rows, columns, items};
}
// A list kept in a map by one field of its records; the first record of a key wins. keep() sees every record that is
// read, and drops it by returning false.
template <class Count, class Map, class Key, class Keep>
wire::MapList<Count, Map, Key, Keep> mapList(Map& records, Key key, Keep keep) {
    return {records, key, keep};
}
template <class Count, class Map, class Key>
auto mapList(Map& records, Key key) {
    return mapList<Count>(records, key, [](const typename Map::mapped_type&) { return true; });
}
// A byte that means true only when it is exactly 1.
inline wire::OneIsTrue oneIsTrue(bool& flag) { return {flag}; }

class WireReader {
  public:
    static constexpr bool READING = true;

    explicit WireReader(StreamReader* reader) : m_reader(reader) {}

    template <class... Fields>
    void operator()(Fields&&... fields) {
        (field(fields), ...);
    }
    StreamReader* getStream() const { return m_reader; }
    bool isGood() const { return true; }

  private:
    template <class Value>
    void field(Value& value) {
        if constexpr (std::is_same_v<Value, bool>) {
            uint8_t byte = value;
            m_reader->read(&byte, 1);
            value = byte != 0;
        } else if constexpr (std::is_arithmetic_v<Value> || std::is_enum_v<Value>) {
            m_reader->read(&value, sizeof value);
        } else {
            value.body(*this);
        }
    }
    void field(std::string& text) { IMsg::readString(text, m_reader); }
    template <class Value, size_t N>
    void field(std::array<Value, N>& values) {
        for (auto& value : values) field(value);
    }
    template <int N, class Text>
    void field(wire::Chars<N, Text>& chars) {
        char bytes[N];
        if (!m_reader->read(bytes, N)) return;
        chars.text = utf8::withoutHalfCharacter({bytes, std::find(bytes, bytes + N, '\0')});
    }
    template <class Text>
    void field(wire::String16<Text>& text) {
        uint16_t length = 0;
        m_reader->read(&length, sizeof length);
        text.text.clear();
        if (length > m_reader->getSize()) return;
        text.text.assign(reinterpret_cast<const char*>(m_reader->getBuffer()), length);
        m_reader->skip(length);
    }
    template <class Number>
    void field(wire::Decimal64<Number>& number) {
        int64_t value = 0;
        IMsg::readInt64FromString(value, m_reader);
        number.value = static_cast<Number>(value);
    }
    template <int N>
    void field(wire::Reserved<N>&) {
        m_reader->skip(N);
    }
    template <class Count, class Items>
    void field(wire::List<Count, Items>& list) {
        readItems(readCount<Count>(), list.items);
    }
    template <class Count, class Items>
    void field(wire::CountOf<Count, Items>& count) {
        m_counts.emplace_back(&count.items, readCount<Count>());
    }
    template <class Items>
    void field(wire::ItemsOf<Items>& items) {
        for (const auto& [list, count] : m_counts) {
            if (list == &items.items) readItems(count, items.items);
        }
    }
    template <class Rows, class Columns, class Items>
    void field(wire::Grid<Rows, Columns, Items>& grid) {
        readItems(grid.cells(), grid.items);
    }
    template <class Count, class Map, class Key, class Keep>
    void field(wire::MapList<Count, Map, Key, Keep>& list) {
        std::vector<typename Map::mapped_type> records;
        readItems(readCount<Count>(), records);
        list.records.clear();
        for (auto& record : records) {
            if (list.keep(record)) list.records.emplace(record.*(list.key), record);
        }
    }
    void field(wire::OneIsTrue& byte) {
        uint8_t value = byte.flag;
        m_reader->read(&value, 1);
        byte.flag = value == 1;
    }

    template <class Count>
    int64_t readCount() {
        Count count = 0;
        m_reader->read(&count, sizeof count);
        return static_cast<int64_t>(count);
    }
    // A count from outside is a claim: the list ends with the last element that the bytes left hold whole.
    template <class Items>
    void readItems(int64_t count, Items& items) {
        items.clear();
        for (int64_t i = 0; i < count; ++i) {
            typename Items::value_type item{};
            field(item);
            if (m_reader->hasFailed()) return;
            items.push_back(std::move(item));
        }
    }

    StreamReader* m_reader;
    std::vector<std::pair<const void*, int64_t>> m_counts;
};

class WireWriter {
  public:
    static constexpr bool READING = false;

    explicit WireWriter(StreamWriter* writer) : m_writer(writer) {}

    template <class... Fields>
    void operator()(Fields&&... fields) {
        (field(fields), ...);
    }
    StreamWriter* getStream() const { return m_writer; }
    // False once a list did not fit its count.
    bool isGood() const { return m_good; }

  private:
    template <class Value>
    void field(Value& value) {
        if constexpr (std::is_same_v<Value, bool>) {
            const uint8_t byte = value ? 1 : 0;
            m_writer->write(&byte, 1);
        } else if constexpr (std::is_arithmetic_v<Value> || std::is_enum_v<Value>) {
            m_writer->write(&value, sizeof value);
        } else {
            value.body(*this);
        }
    }
    void field(std::string& text) { IMsg::writeString(text, m_writer); }
    template <class Value, size_t N>
    void field(std::array<Value, N>& values) {
        for (auto& value : values) field(value);
    }
    template <int N, class Text>
    void field(wire::Chars<N, Text>& chars) {
        char bytes[N] = {};
        std::copy_n(chars.text.begin(), std::min<size_t>(chars.text.size(), N), bytes);
        m_writer->write(bytes, N);
    }
    template <class Text>
    void field(wire::String16<Text>& text) {
        writeCount<uint16_t>(text.text.size());
        m_writer->write(text.text.data(), static_cast<int>(text.text.size()));
    }
    template <class Number>
    void field(wire::Decimal64<Number>& number) {
        IMsg::writeInt64ToString(static_cast<int64_t>(number.value), m_writer);
    }
    template <int N>
    void field(wire::Reserved<N>&) {
        const char zeros[N] = {};
        m_writer->write(zeros, N);
    }
    template <class Count, class Items>
    void field(wire::List<Count, Items>& list) {
        writeCount<Count>(list.items.size());
        writeItems(list.items);
    }
    template <class Count, class Items>
    void field(wire::CountOf<Count, Items>& count) {
        writeCount<Count>(count.items.size());
    }
    template <class Items>
    void field(wire::ItemsOf<Items>& items) {
        writeItems(items.items);
    }
    template <class Rows, class Columns, class Items>
    void field(wire::Grid<Rows, Columns, Items>& grid) {
        m_good = m_good && static_cast<int64_t>(grid.items.size()) == grid.cells();
        writeItems(grid.items);
    }
    template <class Count, class Map, class Key, class Keep>
    void field(wire::MapList<Count, Map, Key, Keep>& list) {
        writeCount<Count>(list.records.size());
        for (auto& [key, record] : list.records) field(record);
    }
    void field(wire::OneIsTrue& byte) { field(byte.flag); }

    template <class Count>
    void writeCount(size_t size) {
        m_good = m_good && size <= static_cast<uint64_t>(std::numeric_limits<Count>::max());
        const auto count = static_cast<Count>(size);
        m_writer->write(&count, sizeof count);
    }
    template <class Items>
    void writeItems(Items& items) {
        for (auto& item : items) field(item);
    }

    StreamWriter* m_writer;
    bool m_good = true;
};
