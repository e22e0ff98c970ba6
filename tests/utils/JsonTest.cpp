/*
 * Checks that lookups in parsed JSON can be chained freely, because a missing member or an
 * unsuitable type gives the default, and that unparsable text gives a value that is nothing.
 */
#include "utils/Json.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(JsonValue, AnswersEveryQuestionWithAValueOrItsDefault) {
    const auto json =
        JsonValue::parse(R"({"n": 5, "text": "7", "real": 2.5, "on": true, "list": [1, "b"], "huge": 1e300,
                                           "deep": {"x": "y"}, "null": null})");
    EXPECT_EQ(json["n"].asInt(), 5);
    EXPECT_EQ(json["n"].asString(), "5");
    EXPECT_EQ(json["text"].asInt(), 7);
    EXPECT_EQ(json["real"].asDouble(), 2.5);
    EXPECT_TRUE(json["on"].asBool());
    EXPECT_EQ(json["deep"]["x"].asString(), "y");
    EXPECT_EQ(json["deep"]["x"]["y"]["z"].asString("none"), "none");
    // 1e300 does not fit an int, so the default comes back instead of a cut number.
    EXPECT_EQ(json["huge"].asInt(3), 3);
    EXPECT_EQ(json["list"].asInt(3), 3);
    EXPECT_EQ(json["null"].asString("none"), "none");
    EXPECT_EQ(json["list"].getItems().size(), 2);
    EXPECT_TRUE(json["n"].getItems().empty());
    EXPECT_THAT(json["deep"].getKeys(), ElementsAre("x"));
}

TEST(JsonValue, ReadsNothingFromWhatIsNoJson) {
    // The last text nests 100000 lists, enough to exhaust the stack of a parser that recurses
    // without a limit.
    for (const std::string& text : {std::string(), std::string("{\"a\": "), std::string(100000, '[')}) {
        EXPECT_TRUE(JsonValue::parse(text).isNothing());
    }
}
