/*
 * Checks that every registered message can be written, read back and written again with the same
 * bytes, and that cut or nonsensical bytes are read to an end. FillWire goes through a message's
 * own body() in place of a reader and puts a value into each field, so no message needs test data
 * by hand. The list of message classes supplies the types, and the registry makes the objects.
 */
#include <gtest/gtest.h>

#include <memory>

#include "tests/support/AllMessages.h"

namespace {

// Gives every field of a message a value of its own; lists get two elements.
class FillWire {
  public:
    static constexpr bool READING = true;

    explicit FillWire(int first) : m_next(first) {}

    template <class... Fields>
    void operator()(Fields&&... fields) {
        (field(fields), ...);
    }

  private:
    template <class Value>
    void field(Value& value) {
        if constexpr (std::is_same_v<Value, bool>) {
            value = true;
        } else if constexpr (std::is_arithmetic_v<Value>) {
            value = static_cast<Value>(m_next);
            // Sets the highest byte too, so a number that is carried in too few bytes comes back
            // changed: 2 in a 32-bit field becomes 0x02000002.
            if (m_wide) value |= static_cast<Value>(static_cast<uint64_t>(m_next) << (8 * (sizeof value - 1)));
            m_wide = true;  // the first field may decide what follows: it stays small
            ++m_next;
        } else {
            value.body(*this);
        }
    }
    // Two digits at any count, from "10" to "99" and then from "10" again, so the length of a text
    // never grows with the counter.
    void field(std::string& text) { text = std::to_string(10 + m_next++ % 90); }
    template <class Value, size_t N>
    void field(std::array<Value, N>& values) {
        for (auto& value : values) field(value);
    }
    template <int N, class Text>
    void field(wire::Chars<N, Text>& chars) {
        field(chars.text);
    }
    template <class Text>
    void field(wire::String16<Text>& text) {
        field(text.text);
    }
    template <class Number>
    void field(wire::Decimal64<Number>& number) {
        // Beyond 32 bits and negative. The counter is raised first, so the value is never zero.
        number.value = -10'000'000'000 * ++m_next;
    }
    template <int N>
    void field(wire::Reserved<N>&) {}
    void field(wire::OneIsTrue& byte) { byte.flag = true; }

    template <class Count, class Items>
    void field(wire::List<Count, Items>& list) {
        fill(2, list.items);
    }
    template <class Count, class Items>
    void field(wire::CountOf<Count, Items>&) {}
    template <class Items>
    void field(wire::ItemsOf<Items>& items) {
        fill(2, items.items);
    }
    template <class Rows, class Columns, class Items>
    void field(wire::Grid<Rows, Columns, Items>& grid) {
        // The grid says itself how many cells it needs, so the usual two elements would not do.
        fill(grid.cells(), grid.items);
    }
    template <class Count, class Map, class Key, class Keep>
    void field(wire::MapList<Count, Map, Key, Keep>& list) {
        std::vector<typename Map::mapped_type> records;
        fill(2, records);
        // Filed under the key that each record holds. emplace() drops a second record with the
        // same key, so the growing counter also keeps both of them in the map.
        for (auto& record : records) list.records.emplace(record.*(list.key), record);
    }
    template <class Items>
    void fill(int64_t count, Items& items) {
        items.resize(static_cast<size_t>(count));
        for (auto& item : items) field(item);
    }

    int m_next;
    bool m_wide = false;
};

// Pairs an id with the filler for its class, so messages of different types fit into one list.
struct Kind {
    uint16_t id;
    void (*fill)(IMsg& message, int firstValue);
};

template <class Message>
void fill(IMsg& message, int firstValue) {
    FillWire wire(firstValue);
    // Unchecked: the message must really be of this class, which holds when it was created by the
    // id of the same class.
    static_cast<Message&>(message).body(wire);
}

using Bytes = std::vector<uint8_t>;

Bytes write(IMsg& message) {
    StreamWriter writer;
    EXPECT_TRUE(message.toStream(&writer));
    return {writer.getBuffer(), writer.getBuffer() + writer.getBufferSize()};
}

// The registry's own message, read from these bytes.
std::unique_ptr<IMsg> read(uint16_t id, const Bytes& bytes, bool whole = false) {
    std::unique_ptr<IMsg> message(IMsgMgr::getInstance()->createMessage(id));
    StreamReader reader(bytes.data(), static_cast<int>(bytes.size()));
    EXPECT_TRUE(message->fromStream(&reader));
    // fromStream() has to return true even for cut bytes, as a shortage shows only in the reader.
    // Whole messages must also leave nothing unread.
    EXPECT_TRUE(!whole || (!reader.hasFailed() && reader.getSize() == 0));
    return message;
}

void expectSurvives(IMsg& message) {
    const uint16_t id = message.getMsgId();
    const Bytes bytes = write(message);
    // Comparing bytes instead of messages needs no operator== in any of them.
    EXPECT_EQ(write(*read(id, bytes, true)), bytes);

    // Every shorter length from zero on, so the end comes once inside or before each field.
    for (size_t cut = 0; cut < bytes.size(); ++cut) read(id, Bytes(bytes.begin(), bytes.begin() + cut));
    for (uint8_t byte : {0x7F, 0xFF}) read(id, Bytes(100, byte));  // every count is a lie
}

}  // namespace

TEST(Catalogue, EveryMessageSurvivesWritingAndReading) {
    size_t registered = 0;
    // An int, because a uint16_t would wrap to zero after 0xFFFF and the loop would never end.
    for (int id = 0; id <= 0xFFFF; ++id) {
        registered += IMsgMgr::getInstance()->findMsgFuncCreator(static_cast<uint16_t>(id)) != nullptr;
    }
    std::vector<Kind> kinds;
    forEachMessageClass([&]<class Msg>() { kinds.push_back({Msg::ID, fill<Msg>}); });
    // A message that is registered but missing from the list of classes is caught here, before it
    // could go untested.
    ASSERT_EQ(kinds.size(), registered);
    for (const Kind& kind : kinds) {
        SCOPED_TRACE(kind.id);
        for (int firstValue : {0, 1}) {  // some bodies go on only for one of them
            std::unique_ptr<IMsg> message(IMsgMgr::getInstance()->createMessage(kind.id));
            ASSERT_TRUE(message);
            kind.fill(*message, firstValue);
            expectSurvives(*message);
        }
    }
}
