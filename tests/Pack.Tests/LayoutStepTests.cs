using Tern.Pack.Ui;

namespace Tern.Pack.Tests;

public sealed class LayoutStepTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("tern-layout-").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    /// <summary>What would fail only when a player opens the window.</summary>
    [Theory]
    [InlineData("size=\"10 20\"", "size=\"10\"", "(1): error PACK: \"10\" is no size")]
    [InlineData("pages=\"a b\"", "", "(4): error PACK: There is no page \"b\" of \"kind\"")]
    [InlineData("when=\"kind=b\"", "when=\"b\"", "(4): error PACK: \"b\" is no condition")]
    [InlineData("at=\"0 0 5 5\"", "at=\"0, 0\"", "(3): error PACK: \"0, 0\" is no place")]
    [InlineData("look=\"tile\"", "look=\"orange\"", "(3): error PACK: There is no look \"orange\"")]
    [InlineData("@title", "@titel", "(3): error PACK: There is no text \"titel\"")]
    [InlineData("style=\"ink\"", "style=\"ikn\"", "(4): error PACK: There is no text style \"ikn\"")]
    [InlineData("name=\"Shop\"", "name=\"Store\"", "(1): error PACK: The component must be named like its file")]
    public void A_wrong_word_fails_the_build_with_its_line(string right, string wrong, string message)
    {
        const string Layout = """
            <component name="Shop" size="10 20">
              <controller name="kind" pages="a b" />
              <button at="0 0 5 5" look="tile" text="@title" />
              <text at="0 0" style="ink" when="kind=b" />
            </component>
            """;
        Write("ui/Base/styles.xml", "<styles><text name=\"ink\" size=\"48\" /><button name=\"tile_l\" /></styles>");
        Write("text/en.csv", "key,text\ntitle,Shop\n");
        Assert.Empty(Errors(Layout));
        Assert.Contains(message, Assert.Single(Errors(Layout.Replace(right, wrong))));
    }

    private IReadOnlyList<string> Errors(string layout)
    {
        Write("ui/Screens/Shop.xml", layout);
        var context = new PackContext(folder, Path.Combine(folder, "packed"));
        new LayoutStep("Screens").Run(context);
        return context.Errors;
    }

    private void Write(string name, string text)
    {
        var path = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
