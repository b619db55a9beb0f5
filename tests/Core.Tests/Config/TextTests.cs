/*
 * Checks the texts a player reads and the names a player may take: choice of language, lookup in
 * CSV tables, the word filter, the rules for names, and the settings kept on the server. Tables
 * and letter lists are packaged through the host before the code that reads them runs. Several
 * tests dispose a singleton and go through Inst again, which imitates a restart and proves that a
 * value was stored and not just held in memory.
 */
using System.Globalization;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Core.Tests;

public sealed class TextTests : IDisposable
{
    private readonly ContentHost host = new();

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData("ja-JP", "en")]
    [InlineData("ru-RU", "en")]
    [InlineData("zh-CN", "en")]
    [InlineData("de-AT", "de")]
    [InlineData("", "en")]
    public void Speaks_the_device_s_language_where_it_can(string device, string language)
    {
        // The culture has to be set before Inst is first used here. A regional culture falls back
        // to its language, de-AT to de, and an unsupported or invariant one to en.
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(device);
        Assert.Equal(language, SLocalization.Inst.Language);
    }

    [Theory]
    [InlineData("fr", "fr")]
    [InlineData("zh-TW", "en")]
    [InlineData("pt", "en")]
    public void Keeps_the_language_that_a_player_chose(string chosen, string language)
    {
        SLocalization.Inst.SetLanguage(chosen);
        // After Dispose the choice can only come from storage. A stored language that is not
        // offered, such as pt, reads as en.
        SLocalization.Inst.Dispose();
        Assert.Equal(language, SLocalization.Inst.Language);
    }

    [Fact]
    public void Speaks_every_language_that_players_can_choose() =>
        Assert.Equal(SLocalization.EnableLanguages, SLocalization.EnableLanguages.Select(static name => SLocalization.GetCultureInfoByLanguage(name).Name));

    [Fact]
    public void Falls_back_to_English_before_it_shows_a_key()
    {
        // The English row holds a comma and doubled quotes inside a quoted field, and the French
        // table ends its lines with CRLF, so the reader has to handle both.
        host.Package("Localization/en.csv", "key,text\na,\"Hello, \"\"you\"\" {0}\"\nb,only English\n");
        host.Package("Localization/fr.csv", "key,text\r\na,Salut {0}\r\n");
        host.Game.Run(SLocalization.Inst.Init);
        var texts = SLocalization.Inst;
        Assert.Equal("Hello, \"you\" 3", texts.GetFormattedText("a", 3));
        texts.SetLanguage("fr");
        // Each key stops at a different stage: "a" is found in French, "b" only in English, and
        // "c" nowhere, so the key itself is returned.
        Assert.Equal(("Salut {0}", "only English", "c"), (texts.GetText("a"), texts.GetText("b"), texts.GetText("c")));
    }

    /// <summary>
    /// Found spans are written as start:length. A hyphen between letters is skipped but counted, so
    /// "a-b" at 2 gives 2:3; a dot breaks the word, and a trailing hyphen stays outside the span.
    /// The shortest word ends a match ("ab" before "abc"), and the search goes on behind it, so
    /// "bcd" is not found in "abcd". Words of ten letters are matched, words of eleven are not.
    /// </summary>
    [Theory]
    [InlineData("ab", "xab", "1:2", "x**")]
    [InlineData("ab", "x a-b", "2:3", "x ***")]
    [InlineData("ab", "a.b", "", "a.b")]
    [InlineData("ab", "AB", "0:2", "**")]
    [InlineData("ab", "a-b-", "0:3", "***-")]
    [InlineData("ab", "abab", "0:2 2:2", "****")]
    [InlineData("ab|abc", "abc", "0:2", "**c")]
    [InlineData("abc|bcd", "abcd", "0:3", "***d")]
    [InlineData("q", "aqa", "1:1", "a*a")]
    [InlineData("abcdefghij", "abcdefghij", "0:10", "**********")]
    [InlineData("abcdefghijk", "abcdefghijk", "", "abcdefghijk")]
    [InlineData("ab", "", "", "")]
    public void Finds_forbidden_words(string words, string text, string found, string filtered)
    {
        var filter = new SWordFilter(words.Split('|'));
        Assert.Equal(found, string.Join(' ', filter.Find(text).Select(span => $"{span.Key}:{span.Value}")));
        Assert.Equal(filtered, filter.Mask(text, "*"));
    }

    [Fact]
    public void Names_are_checked_against_the_game_s_own_list()
    {
        host.Package("Localization/en.csv", "key,text\nBadWords,blorb|zonk\n");
        host.Game.Run(SLocalization.Inst.Init);
        // Words given here are added to those of the BadWords text, which is split at "|". That
        // text must be loaded first, hence Init of the localization comes before.
        SIllegalWordDetection.Init(["extra"]);
        Assert.False(SIllegalWordDetection.Verify("My B l o r b"));
        Assert.False(SIllegalWordDetection.Verify("Extra"));
        Assert.True(SIllegalWordDetection.Verify("Juniper"));
        Assert.Equal("****!", SIllegalWordDetection.Filter("zonk!", "*"));
    }

    /// <summary>
    /// Refused are line breaks, control and direction characters, names of nothing but invisible
    /// characters, a leading combining mark and marks that are repeated or piled up. Joiners and
    /// variation selectors depend on their neighbours: U+200D is refused between Latin letters but
    /// allowed in Bengali and in emoji sequences. Two different marks on one letter must pass,
    /// since Vietnamese needs them.
    /// </summary>
    [Theory]
    [InlineData("Zoë 猫👩‍🚀", true)]
    [InlineData("two\nlines", false)]
    [InlineData("two\u2028lines", false)]
    [InlineData("a\0b", false)]
    [InlineData("\u202Ename", false)]
    [InlineData("\u200B\u3164 \uFEFF", false)]
    [InlineData("na\u2067me", false)]
    [InlineData("o\u0301\u0301", false)]
    [InlineData("o\u0300\u0301\u0302", false)]
    [InlineData("o\u0E49\u0E49\u0E49", false)]
    [InlineData("\u0301Ada", false)]
    [InlineData("Ad\u200Ba", false)]
    [InlineData("Ad\u200Da", false)]
    [InlineData("Ad\u00ADa", false)]
    [InlineData("Ada\uFE0F", false)]
    [InlineData("Ada\U000E0061", false)]
    [InlineData("Ngọc Ánh", true)]
    [InlineData("Nguye\u0302\u0303n", true)]
    [InlineData("می\u200Cخواهم", true)]
    [InlineData("שָׁלוֹם", true)]
    [InlineData("مُحَمَّد", true)]
    [InlineData("क्षत्रिय", true)]
    [InlineData("শ্রী\u200Dমতী", true)]
    [InlineData("ก๊วยเตี๋ยว", true)]
    [InlineData("မြွှေ့", true)]
    [InlineData("བསྒྲུབས", true)]
    [InlineData("さくら が", true)]
    [InlineData("❤️ 1️⃣ 🏳️‍🌈", true)]
    public void A_name_leaves_the_text_around_it_as_it_is(string name, bool isAllowed) =>
        Assert.Equal((isAllowed, isAllowed), (SPlayerName.IsAllowed(name), SIllegalWordDetection.Verify(name)));

    /// <summary>
    /// One drawable letter is enough, as in the mixed name that ends in "Ad". Punctuation does not
    /// rescue letters that cannot be drawn, yet "!!" passes, being drawn completely.
    /// </summary>
    [Theory]
    [InlineData("漢", true)]
    [InlineData("❤", true)]
    [InlineData("!!", true)]
    [InlineData("محمد Ad", true)]
    [InlineData("محمد", false)]
    [InlineData("محمد!", false)]
    [InlineData("🎉", false)]
    public void A_name_needs_a_letter_that_the_fonts_draw(string name, bool isReadable)
    {
        host.Package(SLetters.FileName, " !Ad漢❤");
        Assert.Equal((isReadable, isReadable ? name : "ID:7"), (SPlayerName.IsAllowed(name), SPlayerName.ToOthers(name, 7)));
    }

    /// <summary>As others see a player who has chosen none.</summary>
    [Theory]
    [InlineData("ID:1")]
    [InlineData("id : 23")]
    [InlineData("ＩＤ：１")]
    [InlineData("\u0406D:1")]
    [InlineData("Id:1a", true)]
    [InlineData("ID 1", true)]
    [InlineData("David:1", true)]
    public void Nobody_is_called_by_a_number_of_somebody_else(string name, bool isAllowed = false) => Assert.Equal(isAllowed, SPlayerName.IsAllowed(name));

    [Fact]
    public void Settings_of_the_server_are_merged_kept_and_sent_once()
    {
        var sent = new List<PbSettingSetRequest>();
        SConfigServer.Current.SetSettings = request =>
        {
            sent.Add(request);
            // The first request is refused and later ones accepted, so the changes must survive a
            // failed Save and go out again.
            return sent.Count > 1;
        };
        SRemoteSetting.Inst.SetBool("a", true);
        SRemoteSetting.Inst.SetBool("a", true);
        SRemoteSetting.Inst.SetInt("b", 5);
        SRemoteSetting.Inst.Setup(new PbGameData { Setting = new PbSetting { Floats = { ["f"] = 2 }, Ints = { ["c"] = 1 } } });
        for (var i = 0; i < 3; i++)
            SRemoteSetting.Inst.Save(true);

        // Three calls make two requests: one refused, one accepted, and nothing left for the
        // third. The accepted one carries only "a" and "b", not the values that came from the
        // server.
        Assert.Equal(2, sent.Count);
        Assert.Equal(new PbSettingSetRequest { Bools = { ["a"] = true }, Ints = { ["b"] = 5 } }, sent[1]);

        SRemoteSetting.Inst.Dispose();
        Assert.Equal((true, 5, 2f, 7), (SRemoteSetting.Inst.GetBool("a", false), SRemoteSetting.Inst.GetInt("b", 0), SRemoteSetting.Inst.GetFloat("f", 0), SRemoteSetting.Inst.GetInt("none", 7)));
        SRemoteSetting.Inst.Reset();
        SRemoteSetting.Inst.Dispose();
        Assert.False(SRemoteSetting.Inst.GetBool("a", false));
    }
}
