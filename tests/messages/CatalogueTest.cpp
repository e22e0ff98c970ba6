#include <gtest/gtest.h>

#include <memory>

#include "messages/CardGambleMessages.h"
#include "messages/DailyPvpMessages.h"
#include "messages/EarnCoinsMessages.h"
#include "messages/GiftMessages.h"
#include "messages/HeartbeatMessages.h"
#include "messages/HostBillingMessages.h"
#include "messages/HostFileMessages.h"
#include "messages/HostLoginMessages.h"
#include "messages/HostMessages.h"
#include "messages/ItemMessages.h"
#include "messages/JackpotMessages.h"
#include "messages/LoginMessages.h"
#include "messages/MallMessages.h"
#include "messages/MetaGameMessages.h"
#include "messages/MiniGameMessages.h"
#include "messages/NoticeMessages.h"
#include "messages/PlantMessages.h"
#include "messages/PromotionMessages.h"
#include "messages/PvpMessages.h"
#include "messages/RankMessages.h"
#include "messages/RoleMessages.h"
#include "messages/ScatterGameMessages.h"
#include "messages/SpinMessages.h"
#include "messages/StarMessages.h"
#include "messages/ThemeMessages.h"
#include "messages/TimeBonusMessages.h"
#include "messages/TournamentMessages.h"
#include "messages/VikingMessages.h"
#include "net/MsgConnectionState.h"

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
            if (m_wide) value |= static_cast<Value>(static_cast<uint64_t>(m_next) << (8 * (sizeof value - 1)));
            m_wide = true;  // the first field may decide what follows: it stays small
            ++m_next;
        } else {
            value.body(*this);
        }
    }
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
        fill(grid.cells(), grid.items);
    }
    template <class Count, class Map, class Key, class Keep>
    void field(wire::MapList<Count, Map, Key, Keep>& list) {
        std::vector<typename Map::mapped_type> records;
        fill(2, records);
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

struct Kind {
    uint16_t id;
    void (*fill)(IMsg& message, int firstValue);
};

template <class Message>
void fill(IMsg& message, int firstValue) {
    FillWire wire(firstValue);
    static_cast<Message&>(message).body(wire);
}

template <class... Messages>
void addTo(std::vector<Kind>& kinds, MessageList<Messages...>) {
    (kinds.push_back({Messages::ID, fill<Messages>}), ...);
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
    EXPECT_TRUE(!whole || (!reader.hasFailed() && reader.getSize() == 0));
    return message;
}

void expectSurvives(IMsg& message) {
    const uint16_t id = message.getMsgId();
    const Bytes bytes = write(message);
    EXPECT_EQ(write(*read(id, bytes, true)), bytes);

    for (size_t cut = 0; cut < bytes.size(); ++cut) read(id, Bytes(bytes.begin(), bytes.begin() + cut));
    for (uint8_t byte : {0x7F, 0xFF}) read(id, Bytes(100, byte));  // every count is a lie
}

}  // namespace

TEST(Catalogue, EveryMessageSurvivesWritingAndReading) {
    size_t registered = 0;
    for (int id = 0; id <= 0xFFFF; ++id) {
        registered += IMsgMgr::getInstance()->findMsgFuncCreator(static_cast<uint16_t>(id)) != nullptr;
    }
    EXPECT_EQ(registered, 307u);

    std::vector<Kind> kinds;
    addTo(kinds, MessageList<MsgConnectionState>());
    addTo(kinds, CardGambleMessages());
    addTo(kinds, DailyPvpMessages());
    addTo(kinds, EarnCoinsMessages());
    addTo(kinds, GiftMessages());
    addTo(kinds, HeartbeatMessages());
    addTo(kinds, HostBillingMessages());
    addTo(kinds, HostFileMessages());
    addTo(kinds, HostLoginMessages());
    addTo(kinds, HostMessages());
    addTo(kinds, ItemMessages());
    addTo(kinds, JackpotMessages());
    addTo(kinds, LoginMessages());
    addTo(kinds, MallMessages());
    addTo(kinds, MetaGameMessages());
    addTo(kinds, MiniGameMessages());
    addTo(kinds, NoticeMessages());
    addTo(kinds, PlantMessages());
    addTo(kinds, PromotionMessages());
    addTo(kinds, PvpMessages());
    addTo(kinds, RankMessages());
    addTo(kinds, RoleMessages());
    addTo(kinds, ScatterGameMessages());
    addTo(kinds, SpinMessages());
    addTo(kinds, StarMessages());
    addTo(kinds, ThemeMessages());
    addTo(kinds, TimeBonusMessages());
    addTo(kinds, TournamentMessages());
    addTo(kinds, VikingMessages());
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
