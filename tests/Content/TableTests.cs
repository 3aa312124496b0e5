/*
 * Copies five shipped files into a temporary content folder, changes one of them, and runs a
 * single check from ContentCheck.All on the result. The cases quote the shipped files literally,
 * so an edit to those files can call for new quotes here. The folder is deleted even if an
 * assertion fails.
 */
using Quillet.Tools.Check;

namespace Quillet.Tests.Content;

/// <summary>Adds one mistake to the shipped tables and texts, and expects that the content check reports it.</summary>
public class TableTests
{
    private const string Map = "LevelLoopConfig_Sheet1", Texts = "EN_Google Sheets";

    [Theory]
    [InlineData("tables", Map, "\"EndIndex\":\"4-4\"", "\"EndIndex\":\"4-3\"", "row 5: it has fewer than five places")]
    [InlineData("tables", Map, "\"StartIndex\":\"2-0\",\"EndIndex\":\"2-4\"", "\"StartIndex\":\"0-0\",\"EndIndex\":\"0-4\"",
        "row 3: only the first place of all may have twelve levels")]
    [InlineData("tables", Map, "\"UnLockMonth\":\"1970/1\",\"WordId\":2", "\"UnLockMonth\":\"2030/1\",\"WordId\":2", "the months don't ascend")]
    [InlineData("tables", Map, "{fa5d69,", "{ffe066,", "row 1: white letters are hard to read on ffe066")]
    [InlineData("tables", Map, "{2,3,4,1,2}", "{0,3,4,1,2}", "MidWorldPath uses the short path")]
    [InlineData("texts", Texts, "Invite {0} friends", "Invite {1} friends", "Invite_count has a broken place to fill in")]
    [InlineData("texts", Texts, "\"Key\":\"INBOX\"", "\"Key\":\"RANK\"", "RANK has two texts")]
    public void MistakesInTablesAndTextsAreFound(string check, string table, string right, string wrong, string expected)
    {
        var folder = Directory.CreateTempSubdirectory("tables");
        try
        {
            foreach (var name in new[] { Map, Texts, "BeforeGameConfig_BeforeGameConfig", "UserTrackConfig_Sheet1", "tile/LocalizationConfig_Sheet1" })
            {
                var text = File.ReadAllText(GetPath(ContentTests.Root, name));
                if (name == table)
                {
                    // Replace does nothing when the quote is missing. This tells an outdated quote
                    // apart from a check that overlooks the mistake.
                    Assert.Contains(right, text);
                    text = text.Replace(right, wrong);
                }
                // A table name can contain a folder, as tile/LocalizationConfig_Sheet1 does, so
                // the parent is created for each file.
                Directory.CreateDirectory(Path.GetDirectoryName(GetPath(folder.FullName, name))!);
                File.WriteAllText(GetPath(folder.FullName, name), text);
            }
            folder.CreateSubdirectory("src");
            // Single throws unless exactly one check has this name. Further errors are allowed, as
            // long as one contains the expected words.
            Assert.Contains(ContentCheck.All.Single(one => one.Name == check).FindErrors(folder.FullName), error => error.Contains(expected));
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    private static string GetPath(string root, string table) => Path.Combine(root, "content", "config", table + ".json");
}
