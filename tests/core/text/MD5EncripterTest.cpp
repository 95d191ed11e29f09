/*
 * Checks HMAC-MD5 signatures, written as lowercase hexadecimal, against fixed results.
 */
#include "core/text/MD5Encripter.h"

#include <gtest/gtest.h>

TEST(MD5EncripterTest, SignsLikeThePublishedExamples) {
    const MD5Encripter jefe("Jefe");
    EXPECT_EQ(jefe.Encript("what do ya want for nothing?"), "750c783e6ab0b503eaa86e310a5db738");
    EXPECT_EQ(MD5Encripter("").Encript(""), "74e6f7298a9c2d168935f58c001bad88");
    // Each UTF-16 unit outside ASCII signs as a question mark, so the emoji counts as two.
    EXPECT_EQ(MD5Encripter("Jéfe").Encript("a😀b"), MD5Encripter("J?fe").Encript("a??b"));
}
