#include "app/scripts/DESEncripter.h"

#include <gtest/gtest.h>

namespace {

TEST(DESEncripterTest, IsTheSameCipherAsEverywhere) {
    // Made with another program: openssl des-ede3-cbc, the key three times.
    EXPECT_EQ(DESEncripter::EncryptDES("print('sea')", "12345678", "12345678"), "FB85DB1C56F013A634DB0DF5C90BFAA7");
}

TEST(DESEncripterTest, ReadsWhatItWrote) {
    const DESEncripter encripter;
    EXPECT_EQ(encripter.Encrypt("").size(), 16u);
    for (const char* text : {"", "a", "12345678", "print('a longer text')\n"})
        EXPECT_EQ(encripter.Decrypt(encripter.Encrypt(text)), text);
    EXPECT_EQ(encripter.Decrypt(encripter.Encrypt("z\xC3\xBCndet")), "z?ndet");
    std::string lower = encripter.Encrypt("sea");
    for (char& digit : lower) digit = char(std::tolower(digit));
    EXPECT_EQ(encripter.Decrypt(lower + "0"), "sea");
}

TEST(DESEncripterTest, AnswersTheTextItselfWhenItFails) {
    const DESEncripter encripter("12345678", "12345678");  // with some keys these texts have a meaning
    const std::string good = encripter.Encrypt("sea");
    for (const std::string& text : {std::string("no digits"), good.substr(2), std::string(16, '0'), std::string()})
        EXPECT_EQ(encripter.Decrypt(text), text);
    EXPECT_EQ(DESEncripter::EncryptDES("sea", "short", "12345678"), "sea");
}

}  // namespace
