/*
 * Checks how preferences are written and read back, through UPlayerPrefs with plain keys,
 * CPlayerPrefs with keys prefixed by KZR, and the typed PrefData classes on top. Most tests put a
 * raw text under a key, read it through a typed getter and compare the result with a default that
 * differs from it. Damaged input has to produce a usable value and an entry in Errors, which the
 * tests count and then clear. The last tests cover downloaded files, whose names decide whether
 * and where they are stored.
 */
using System.Globalization;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Stored preferences: formats, damaged values, and values of older versions.</summary>
public class PreferencesTests : DataTest
{
    /// <summary>
    /// Day and month are both at most 12, so swapping them would give another valid date and fail
    /// the comparison instead of the parsing. There are no fractions of a second, which a stored
    /// text might drop.
    /// </summary>
    private static readonly DateTime Date = new(2026, 2, 11, 18, 5, 9);

    /// <summary>The languages differ in the order of day and month, the decimal separator, the calendar, and the minus sign.</summary>
    [Theory]
    [InlineData("de-DE", "en-US")]
    [InlineData("ar-SA", "th-TH")]
    [InlineData("sv-SE", "fa-IR")]
    public void ValuesStoredInOneLanguageAreReadInAnother(string writer, string reader)
    {
        // The values are chosen to break when formatted by language: negative numbers, a decimal
        // fraction, and a sum that is 0.30000000000000004 and reads back as 0.3 if digits are
        // lost.
        RunInCulture(writer, () =>
        {
            UPlayerPrefs.SetInt("int", -7);
            UPlayerPrefs.SetBool("bool", true);
            UPlayerPrefs.SetLong("long", -9_000_000_000);
            UPlayerPrefs.SetFloat("float", -1234.5f);
            UPlayerPrefs.SetDouble("double", 0.1 + 0.2);
            UPlayerPrefs.SetDate("date", Date);
            UPlayerPrefs.SetObject("object", new Dictionary<string, double> { ["Größe"] = -1.5 });
            CPlayerPrefs.SetLong("long", -9_000_000_000);
            CPlayerPrefs.SetFloat("float", -1234.5f);
            CPlayerPrefs.SetDouble("double", 0.1 + 0.2);
            Player.PlayerData.InstallAppTime = Date;
            Player.PlayerData.LastDailySignClaimDate = Date;
            CUtils.RecordFirstLoginDay();
        });
        // The restart comes between writing and reading, so that the values have to come from the
        // store.
        RestartWithManagers();
        RunInCulture(reader, () =>
        {
            // The defaults differ from the stored values, so a failed read can't pass unnoticed.
            Assert.Equal(-7, UPlayerPrefs.GetInt("int", -9));
            Assert.True(UPlayerPrefs.GetBool("bool", false));
            Assert.Equal(-9_000_000_000, UPlayerPrefs.GetLong("long", 0));
            Assert.Equal(-1234.5f, UPlayerPrefs.GetFloat("float", 0));
            Assert.Equal(0.1 + 0.2, UPlayerPrefs.GetDouble("double"));
            Assert.Equal(Date, UPlayerPrefs.GetDate("date", default));
            Assert.Equal(-1.5, UPlayerPrefs.GetObject<Dictionary<string, double>>("object", [])["Größe"]);
            Assert.Equal(-9_000_000_000, CPlayerPrefs.GetLong("long"));
            Assert.Equal(-1234.5f, CPlayerPrefs.GetFloat("float"));
            Assert.Equal(0.1 + 0.2, CPlayerPrefs.GetDouble("double"));
            Assert.Equal(Date, Player.PlayerData.InstallAppTime);
            Assert.Equal(Date, Player.PlayerData.LastDailySignClaimDate);
            Assert.Equal(Stage.Clock.Now.Date, CUtils.GetFirstLoginDay());
        });
    }

    /// <summary>Each damaged value is logged once.</summary>
    [Fact]
    public void DamagedValuesGiveTheDefault()
    {
        // The text 12a starts with digits, so a reader that stops at the first wrong character
        // would return 12 instead of the default 7.
        var reads = new Func<string, object>[]
        {
            static key => UPlayerPrefs.GetInt(key, 7), static key => UPlayerPrefs.GetLong(key, 7), static key => UPlayerPrefs.GetFloat(key, 7),
            static key => UPlayerPrefs.GetDouble(key, 7), static key => UPlayerPrefs.GetObject<List<int>>(key, [7])[0],
        };
        foreach (var (i, read) in reads.Index())
        {
            UPlayerPrefs.SetString($"{i}", "12a");
            // Three reads of the same key may add only one error, so after the key with index i
            // there are i + 1 in total.
            for (var attempt = 0; attempt < 3; attempt++) Assert.Equal(7, Convert.ToInt32(read($"{i}")));
            Assert.Equal(i + 1, Errors.Count);
        }
        Errors.Clear();

        UPlayerPrefs.SetString("x", "12a");
        Assert.Equal(Date, UPlayerPrefs.GetDate("x", Date));
    }

    /// <summary>Intact parts of a damaged value are kept. Numbers are limited to valid ones.</summary>
    [Theory]
    [InlineData("""[{"itemID":"1","totalSubTaskCount":5},null]""", "1 5")]
    [InlineData("""[{"itemID":"1","totalSubTaskCount":-5},{"itemID":"2","totalSubTaskCount":"x"}]""", "1 0, 2 0")]
    [InlineData("""[{"itemID":"1","totalSubTaskCount":2147483647,"itemState":"no state"}]""", "1 1000000000")]
    [InlineData("""[{"itemID":"1","totalSubTaskCount":5},"x",{"itemID":"2"}]""", "1 5, 2 0")]
    [InlineData("""{"itemID":"1"}""", "")]
    [InlineData("""[{"itemID":"1"}""", "1 0")]
    public void IntactPartsOfADamagedValueAreKept(string stored, string expected)
    {
        UPlayerPrefs.SetString("x", stored);
        // The second read must give the same parts again without logging another error. Negative
        // and unreadable counts become 0, and 2147483647 is cut to 1000000000. An unknown state
        // doesn't cost the item, nor does a missing closing bracket.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            var quests = UPlayerPrefs.GetObject<List<QuestItem>>("x", []);
            Assert.Equal(expected, string.Join(", ", quests.Select(static quest => $"{quest.itemID} {quest.totalSubTaskCount}")));
        }
        Assert.InRange(Errors.Count, 0, 1);
        Errors.Clear();
    }

    [Fact]
    public void IntactEntriesOfDamagedCollectionsAreKept()
    {
        UPlayerPrefs.SetString("gardens", """{"0":10,"1":-5,"2":"x","3":{"4":true},"5":7}""");
        UPlayerPrefs.SetString("tasks", """[3,"x","y",4]""");
        UPlayerPrefs.SetString("friends", """{"a":null,"b":{"name":"Ben","score":null}}""");
        // Unlike the counts of quests, a negative number in this dictionary is dropped with its
        // entry and not set to 0. Only the keys 0 and 5 remain.
        Assert.Equal([KeyValuePair.Create(0, 10), KeyValuePair.Create(5, 7)], UPlayerPrefs.GetObject<Dictionary<int, int>>("gardens", []));
        Assert.Equal([3, 4], UPlayerPrefs.GetObject<List<int>>("tasks", []));
        // The friend that is null is dropped, while a score that is null becomes the text 0 and
        // its friend is kept.
        var friend = Assert.Single(UPlayerPrefs.GetObject<Dictionary<string, FBFriendItem>>("friends", [])).Value;
        Assert.Equal(("Ben", "0"), (friend.name, friend.score));
        // One error is logged for each of the three values, however many of its entries are
        // damaged.
        Assert.Equal(3, Errors.Count);
        Errors.Clear();
    }

    [Fact]
    public void ValuesOfAnotherTypeGiveTheDefault()
    {
        UPlayerPrefs.SetInt("x", 2);
        // The number 2 counts as false here, even though the default is true. Only the text and
        // the array fall back to their defaults.
        Assert.False(UPlayerPrefs.GetBool("x", true));
        Assert.Equal("text", UPlayerPrefs.GetString("x", "text"));
        UPlayerPrefs.SetObject("x", null);
        Assert.Equal([7], UPlayerPrefs.GetObject<int[]>("x", [7]));
    }

    /// <summary>Another program has encrypted the values, with the salts in this test's settings.</summary>
    [Fact]
    public void OlderEncryptedValueIsMovedToItsNewKeyOnce()
    {
        // The older values lie under keys without the prefix. The first read through CPlayerPrefs
        // decrypts them.
        UPlayerPrefs.SetString("coins", "AeBwptqLWJ+Zqb/mITZd6Q==");
        UPlayerPrefs.SetString("PlayerWordGroup", "+0GCs1nwlIjyHwHau6znrA==");
        UPlayerPrefs.SetString("buy_item", "gsIAuLHB7vR0PA1BhqYNmw==");
        UPlayerPrefs.SetString("total", "1VuiT0JdTatKOvXEVzML+v3LnCYr5OxmnscHctmGLBo=");
        Assert.Equal(375, CPlayerPrefs.GetInt("coins"));
        Assert.Equal("Größe B", CPlayerPrefs.GetString("PlayerWordGroup"));
        Assert.True(CPlayerPrefs.GetBool("buy_item", false));
        Assert.Equal(-9_000_000_000, CPlayerPrefs.GetLong("total"));
        // The number is now stored unencrypted under the prefixed key, and the older entry is left
        // as it was.
        Assert.Equal(375, UPlayerPrefs.GetInt("KZRcoins"));
        Assert.Equal("AeBwptqLWJ+Zqb/mITZd6Q==", UPlayerPrefs.GetString("coins"));

        // Once the prefixed key exists, the older entry is no longer consulted, so damage to it
        // has no effect.
        UPlayerPrefs.SetString("coins", "damaged since");
        Assert.Equal(375, CPlayerPrefs.GetInt("coins"));
        // Deleting has to remove both entries. If the older one stayed, the next read would bring
        // the deleted value back.
        CPlayerPrefs.DeleteKey("coins");
        Assert.False(CPlayerPrefs.HasKey("coins") || UPlayerPrefs.HasKey("coins"));
    }

    [Fact]
    public void DamagedOlderValuesGiveTheDefault()
    {
        foreach (var key in new[] { "int", "text", "long" }) UPlayerPrefs.SetString(key, "not Base64");
        Assert.Equal(3, CPlayerPrefs.GetInt("int", 3));
        // An unreadable text gives an empty one and not the default passed in, unlike the numbers.
        // Both results are stored under the prefixed key, as the next two lines show.
        Assert.Equal("", CPlayerPrefs.GetString("text", "default"));
        Assert.Equal(3, UPlayerPrefs.GetInt("KZRint"));
        Assert.Equal("", UPlayerPrefs.GetString("KZRtext", "none"));
        Assert.Equal(3, CPlayerPrefs.GetLong("long", 3));
        Assert.NotEmpty(Errors);
        Errors.Clear();
    }

    [Fact]
    public void ArraysAreStoredInTheirKnownFormat()
    {
        Assert.True(CryptoPlayerPrefsX.SetStringArray("words", ["ab", "", "|c"]));
        // The texts after the first bar are run together: ab, nothing, and |c give ab|c. Where one
        // ends can't be seen there, so the part before the bar has to tell, and a text may itself
        // contain a bar.
        Assert.Equal("AwIAAg==|ab|c", UPlayerPrefs.GetString("KZRwords"));
        Assert.Equal(["ab", "", "|c"], CryptoPlayerPrefsX.GetStringArray("words"));
        Assert.True(CryptoPlayerPrefsX.SetIntArray("numbers", [1, -2]));
        Assert.Equal("AQEAAAD+////", UPlayerPrefs.GetString("KZRnumbers"));
        // A missing array is a normal case: it is empty and logs nothing, unlike a damaged one.
        Assert.Empty(CryptoPlayerPrefsX.GetStringArray("missing"));
        Assert.Empty(Errors);

        foreach (var damaged in new[] { "AQ|x", "AwIA|a", "AQIA|ab", "????|ab", "none" })
        {
            CPlayerPrefs.SetString("words", damaged);
            Assert.Empty(CryptoPlayerPrefsX.GetStringArray("words"));
        }
        Assert.False(CryptoPlayerPrefsX.SetStringArray("words", []));
        Assert.False(CryptoPlayerPrefsX.SetStringArray("words", [new string('a', 256)]));
        // Five damaged texts and two refused arrays, the empty one and the one with a text of 256
        // characters, log one error each.
        Assert.Equal(7, Errors.Count);
        Errors.Clear();
    }

    [Fact]
    public void TypedValueIsReadOnceAndStoresChanges()
    {
        var text = new StringPrefData("text", "default");
        // Assigning a value equal to the default stores nothing, so the key is still missing
        // afterwards.
        var flag = new BoolPrefData("flag", true) { Value = true };
        Assert.False(UPlayerPrefs.HasKey("text") || UPlayerPrefs.HasKey("flag"));
        text.Value = "new";
        flag.Value = false;
        Assert.Equal("new", UPlayerPrefs.GetString("text"));
        Assert.False(UPlayerPrefs.GetBool("flag", true));
        // The object keeps the value it has, so a change made directly in the store isn't seen by
        // it.
        UPlayerPrefs.SetString("text", "changed elsewhere");
        Assert.Equal("new", text.Value);
        // Assigning null also has to replace the text stored from elsewhere, since a new object
        // then finds the default.
        text.Value = null;
        Assert.Equal("default", new StringPrefData("text", "default").Value);
    }

    [Fact]
    public void TypedValuesOfAllKindsAreStored()
    {
        AssertIsStored(static () => new IntPrefData("int", 1), 5);
        AssertIsStored(static () => new FloatPrefData("float", 1), 2.5f);
        AssertIsStored(static () => new DoublePrefData("double", 1), 0.1);
        AssertIsStored(static () => new BoolPrefData("bool", false), true);
        AssertIsStored(static () => new CBoolPrefData("prefixed bool", false), true);
        AssertIsStored(static () => new DatePrefData("date", default), Date);
        AssertIsStored(static () => new ObjectPrefData<List<int>>("object", []), [1, 2]);

        // A second object reads the value, as the first would return it from memory even if it had
        // never been stored. The values differ from the defaults for the same reason.
        static void AssertIsStored<T>(Func<PrefData<T>> create, T value)
        {
            create().Value = value;
            Assert.Equal(value, create().Value);
        }
    }

    /// <summary>The names come from servers and from the data of other players, so they can't be trusted.</summary>
    [Theory]
    [InlineData("10042fb.jpg", true)]
    [InlineData("../store", false)]
    [InlineData("a/b.jpg", false)]
    [InlineData(@"..\x.jpg", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData("..", false)]
    [InlineData("", false)]
    public void UnsafeFileNamesAreRejected(string name, bool isAccepted)
    {
        // Two writes to one name check their order: the later content has to win. They run in the
        // background, so the test must wait before it looks at the folder.
        UPlayerPrefs.SaveFileInBackground("first", name);
        UPlayerPrefs.SaveFileInBackground("second", name);
        SafeFile.WaitForWrites();
        Assert.Equal(isAccepted, UPlayerPrefs.HasFile(name));
        if (isAccepted) Assert.Equal("second", UPlayerPrefs.LoadFile(name));
        else Assert.Throws<FileNotFoundException>(() => UPlayerPrefs.LoadFile(name));
        // The folder is created by the first accepted file only. A rejected name leaves no trace
        // on the disk.
        Assert.Equal(isAccepted, Directory.Exists(UPlayerPrefs.DownloadFolder));
    }

    /// <summary>
    /// The name is checked after decoding, because %2F turns into a slash and %2E%2E into the
    /// parent folder. The query and the fragment are not part of the name, and an address that ends
    /// in a slash has none.
    /// </summary>
    [Theory]
    [InlineData("https://host/img/a%20b.png?size=2#x", "a b.png")]
    [InlineData("https://host/img/..%2F..%2Fstore", null)]
    [InlineData("https://host/%2E%2E", null)]
    [InlineData("https://host/img/", null)]
    [InlineData("no address", null)]
    public void LocalPathFollowsFromTheFileNameInTheUrl(string url, string? name) =>
        Assert.Equal(name is null ? null : UPlayerPrefs.DownloadFolder + name, XUtils.GetLocalPath(url));

    /// <summary>
    /// The culture is reset even if an assertion in the action fails, so that it can't affect what
    /// runs afterwards.
    /// </summary>
    private static void RunInCulture(string culture, Action action)
    {
        CultureInfo.CurrentCulture = new CultureInfo(culture);
        try { action(); }
        finally { CultureInfo.CurrentCulture = CultureInfo.InvariantCulture; }
    }
}
