#include "engine/base/text.h"

#include <gmock/gmock.h>

#include "engine/base/hash.h"

using testing::ElementsAre;

TEST(Text, CountsCharactersNotBytes) {
    EXPECT_EQ(textLength("第1关😀"), 4);
    EXPECT_EQ(subText("第1关😀", 1, 2), "1关");
    EXPECT_EQ(subText("第1关", 2), "关");
    EXPECT_EQ(subText("第1关", 5, 1), "");
    EXPECT_THAT(characters("ǎ词"), ElementsAre("ǎ", "词"));
    EXPECT_EQ(fromCodes(toCodes("aé词😀")), "aé词😀");
    EXPECT_EQ(fromCodes(toCodes("a\xE8\xAF"
                                "b\xFF\xED\xA0\x80")),
              "a\uFFFDb\uFFFD\uFFFD");
}

TEST(Text, TakesTextsApart) {
    EXPECT_THAT(split("1,,2", ","), ElementsAre("1", "", "2"));
    EXPECT_THAT(split("", ","), ElementsAre(""));
    EXPECT_EQ(replaced("a\\b\\", "\\", "/"), "a/b/");
    EXPECT_EQ(trimmed(" \t a b\r\n"), "a b");
    EXPECT_EQ(parseInt(" +12\n"), 12);
    EXPECT_EQ(parseInt("-7"), -7);
    for (const char* text : {"", "12a", "1.5", "99999999999", "+-1"}) EXPECT_FALSE(parseInt(text)) << text;
    EXPECT_EQ(parseFloat("1.5"), 1.5f);
    EXPECT_FALSE(parseFloat("nan"));
}

TEST(Text, WritesLengthsOfTime) {
    EXPECT_EQ(minutesText(65.9f), "01:05");
    EXPECT_EQ(minutesText(3725), "62:05");
    EXPECT_EQ(minutesText(-0.5f), "00:00");
    EXPECT_EQ(hoursText(3725), "01:02:05");
    EXPECT_EQ(hoursText(90000), "25:00:00");
}

TEST(Hash, IsTheOneOthersCompute) {
    EXPECT_EQ(nameHash(""), 371857150);
    EXPECT_EQ(nameHash("abc"), 1099313834);
    EXPECT_EQ(digestText(Digest::md5, ""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(digestText(Digest::sha1, "abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(digestText(Digest::sha256, "abc"),
              "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_THROW(fileDigest(Digest::md5, "/missing"), std::exception);
}

TEST(Hash, CodesGoBothWays) {
    for (std::string data : {"", "a", "ab", "abc", "\xFF\0\x01"}) EXPECT_EQ(fromBase64(toBase64(data)), data);
    EXPECT_EQ(toBase64("ab"), "YWI=");
    for (const char* text : {"YWI", "Y=I=", "Y*I="}) EXPECT_FALSE(fromBase64(text)) << text;
    EXPECT_EQ(urlEncoded("a b&词~"), "a%20b%26%E8%AF%8D~");
}
