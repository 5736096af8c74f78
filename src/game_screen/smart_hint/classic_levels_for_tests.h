/*
 * Holds finished boards as plain text, with what is given and what is to be found told apart by
 * the kind of character. A string has 81 characters, nine rows of nine, with no separators. A
 * digit is a given cell; a letter is an open one that carries its own answer, its value being the
 * letter minus 'a' plus 1. So a level and its solution come from the same string, and no second
 * table has to be kept in step with this one.
 */
#pragma once
// Classic levels with one solution each, from easy to hard. Letters are the digits that the player
// has to find: "a" is a 1.

namespace game_screen {

// The first level begins with 2edcf7a9h: given are 2, 7 and 9, and the whole row reads 2 5 4 3 6 7
// 1 9 8. In a changed string each row, column and box must still have the digits 1 to 9 once.
// Turning a letter into its digit keeps the solution single, but turning a digit into its letter
// may allow a second one. The entries are bare pointers without a length, and the array takes its
// size from the list.
inline constexpr const char* ClassicLevels[] = {
    "2edcf7a9h376ah9d25ahi54b6g34i2g3fe8161ghie34b5chb147f976c9bahed9416ehb3g82edgc916",
    "a7e3fib846idh1be73chbdeg6i15692c814gh27ad59cf4acigfh52b5678dca9i4a52cgf8g3h6iad2e",
    "85671ibd3dib85cgaf3gaf2d59h9f4b8acegeah93gd6b237ed6ah9g491fb8ce683dgei2a1b5cih6gd",
    "5gb3dih6aadihb6g5c8c65714bigf4aebic8ih1dfcegbc2e9h76a4d176c82i52i8g1ec4ff53bi4ahg",
    "23h7fei1dida82ce7ffgeiadbc8h2g43afi5ca658i42gdeifgba83eh319f7dbafbc478e9g9db58cfa",
    "gbeicf1hdh467ab539icad58g62d621hci5ga7hfi52dcei3bgdfa8bh936ad7e6ed8bgciacage4ih2f",
    "6g3eabid8adbhic67eheif4gcbaifg12edhceca9hdgfbbh473fa597b836iea4d9ebgah3f31f45h29g",
    "19h5bcfdg3fbd9ghae5g4h61cibghc1e6ib4fdabgiec892ech476aba7fced8ih5f9d2a73dcig1h2ef",
    "bch45fgia6d1cgi85begi2ahfdcce6idb1h7i12eh7dc6gh4f3aibe89ga2cefda2ehfd3g9df3gieb1h",
    "6he9adcb7bgih3eafdca4f27heihdbe61gi35c1d7i2hf79fchbe41dbgaefi38afcbihdge95hgd3f1b",
    "c9fh527d17abcdfeihedhaigfb36hedgaicbb39e6hdagagdi2c8f5i2a7hd3ef8ec61ibgd4fgbceah9",
    "bga65h3idi4e7cb81fcfhia4e2ghifbgc1d5dach65i7bge24iafch58g1dibf3a3de2fghifb93hg4ea",
    "5d8gcfbi1ci6bea4h7abgh49f3ehfai2egd39ge4hc1f2bcd6a7i5hf1ce9bhgd4ei17hcbfgh2cfd5ai",
    "27c1heidf18eidfbg3fidbgc58aedaf3bgihgf95ahcbdc2hg946aedabc5986ghe6dbga3iicg8fa4e2",
    "12i6dh5cghcde7a9fb5f7bcidhab8ea9f37digach4befcdfgebaihfi3daghb57ahib564c4eb8f3g1i",
    "cg95d1hfb25a7fhicdh6di327ae4ihf5gcb1e36b1idg812g4hcf5iidcab6ehgghbciea4ffaehgd2ic",
    "bgf1ecd9h4chi62ge1i5adg8cbfgi3fb4haehae397bfd6d28ae9gcefd7ci1hbc2iehaf4g1h7bdf5ci",
    "f85abgdic3a2ed9fhg7id3h65bahbc4917fee61bgchdiidg6eh3a2deh7ab9c6a3ihfebg4bg69c41eh",
    "d6e1h2g3ic19dfgebhhbg35iafdacdei86gbeif7bd38a27hfca9d5id3ba6he77518dcbiffhbige41c",
    "fh37beaid1gbci4f859d5f81bgc43fbe9g18geiaf8cd28badgciefefgidbhca21he3g4ficidhaf5b7",
    "f8iaecdb7a5g4bih3fdbcfgh5a9hcf9adgeb91bec7fh47d5862a9cb6a7iecdh3ghbd1ifeei4ch62ga",
    "hg2a6icdeai4bcehgfc6ed8gb9a4b8igf1ececi8a2d6gg1fed3ih2fe1ci4gbhihg6ba53dbdc75h61i",
    "3dh97b5a6fg9edahcba52fhci4ge3fabhdgiibgc5da68h14gifc2edfe8cgb9a79cb1efhdbhad6i7ec",
    "fehcib1dggb4h6aic5ac9de7b8fd8afcegbiei21ghdf3c7fi2d5ahbac7h9fed9feb43hg1hdg51f3i2",
    "d6ahcbieg75h9dfca22cieag68di2edf3ag8cagbhie4fhd67eab3ia74f9ehbcei2c78dfafhc1bdg95",
    "ecgd8fb9aba63e98d7i4hbg1fe3fga5bhicddbiacge868e39fdgab3fbh4ea7ig956acdbh1hdgi2cfe",
    "g4bie6h13ha62d3e799ecg8a4fbd6i5c8g2ac2afgdieh5h7a9bfcdbgehaicd6fchdb7aie194cfebhg",
    "6b83ieag44cegah296ga9dfbhecida8gf5cbbh6iecdagce712dfhihidb3a7feafce4gi285gbfh9c4a",
    "ade8fb37i69hag3d5bbc7diefhadfb7e91c8hgcfda92e5ai2chgfdgeacb4h9f32dihfeagi8f5ag2dc",
    "7d2ehaficeacb96dhgf8id735abdfhi57bcabiea34h76cga8fbie4a5gfbi3d8hc6gdea2ii2d31hg65",
    "7ef12d83iba4hcieg6hci5gfbda9b74ehafcd6e7aci8bc81ifbg54adhci76b5fi328ed1gegbfdacih",
    "gf1h9bd5ch25c4716idc96aeb8g9ag2e63dhfh3dg1i2ebedichgafeibg8dfcaa7febchid34h1fieg2",
    "deafgi283fhb4aceg9ic7hbeadf143ei6hbgbf8cd7iaeg9eb8af3dcb4i5h7fa5gfac24ihh1ig6dc5b",
    "ghd95bcf131ef4hgbiif2ag3d8ebgi41f5chhda5ci27f6echbgi1d1i73hdfe2ec6bia8dg4bhgfeai3",
    "hb49cgefaiaceb6hgdg5f4h1ic23d9aeh7bfeg16i24hc68bgdcaeia3e27df9hd9hcfeb1g2fghaicd5",
    "i4caghefbgf1be9dc8he2dcfi7ab9gc4ahefdaefh732if38ibe1dgebf8acgi4agi5f42hc3hdgib61e",
};

}  // namespace game_screen
