namespace tern.Game;

/// <summary>
/// Tells one story at a time: text by text, page by page, letter by letter. A press completes the page that is being
/// written, the next one goes on.
/// </summary>
internal sealed class SHomeStory(SUIGoHomeDecorationGuide aUi)
{
    private const int LinesOfPage = 3;
    private const double LetterSeconds = 0.05;

    private readonly Queue<(string Text, SHomeStories.EHead Head)> pages = new();
    private TaskCompletionSource ended = new();
    private double letters;

    public bool IsTelling { get; private set; }

    /// <summary>Ends with the story that is being told.</summary>
    public Task Ended => ended.Task;

    private UiText Shown => aUi.m_goTextInfo.m_textInfo;

    /// <summary>False when there is no story of that type, or no words for it.</summary>
    public bool Begin(string aType)
    {
        End();
        foreach (var (key, head) in SHomeStories.Find(aType))
            foreach (var page in TruncateText(SLocalization.Inst.GetText(key))) pages.Enqueue((page, head));
        if (pages.Count == 0) return false;
        (IsTelling, ended) = (true, new TaskCompletionSource());
        Turn();
        return true;
    }

    /// <summary>The player has pressed.</summary>
    public void ChangeGuideView()
    {
        if (!IsTelling || aUi.m_open.IsPlaying) return;
        if (letters < Shown.Text.Length) letters = Shown.Text.Length;
        else if (pages.Count > 0) Turn();
        else End();
    }

    public void End()
    {
        pages.Clear();
        IsTelling = false;
        ended.TrySetResult();
    }

    /// <summary>Each frame: writes on.</summary>
    public void Type()
    {
        if (!IsTelling || aUi.m_open.IsPlaying) return;
        letters += SHost.Current.Loop.DeltaTime / LetterSeconds;
        Shown.ShownLetters = (int)Math.Min(letters, Shown.Text.Length);
    }

    /// <summary>Breaks a text into pages of three lines. Words stay whole; Chinese, Japanese and Korean break anywhere.</summary>
    internal List<string> TruncateText(string aText)
    {
        var lines = new List<string>();
        var (line, word) = ("", "");
        foreach (var letter in aText)
        {
            var isAsian = IsChineseOrAsian(letter);
            if (!isAsian && !char.IsWhiteSpace(letter))
            {
                word += letter;
                continue;
            }
            Break(isAsian ? word + letter : word);
            line += word + letter;
            word = "";
        }
        Break(word);
        if ((line += word).Length > 0) lines.Add(line);
        return [.. lines.Chunk(LinesOfPage).Select(static page => string.Join('\n', page.Select(static line => line.TrimEnd())))];

        void Break(string next)
        {
            if (line.Length == 0 || WidthOf(line + next) <= Shown.Width) return;
            lines.Add(line);
            line = "";
        }
    }

    private static bool IsChineseOrAsian(char letter) => letter is (>= '\u4E00' and <= '\u9FFF') or (>= '\u3040' and <= '\u30FF') or (>= '\u31F0' and <= '\u31FF') or (>= '\uAC00' and <= '\uD7AF');

    /// <summary>As the panel writes it: a text of its own is there to measure with.</summary>
    private float WidthOf(string text)
    {
        aUi.m_textInfo.Text = text;
        return aUi.m_textInfo.TextSize.X;
    }

    private void Turn()
    {
        var (text, head) = pages.Dequeue();
        letters = Shown.ShownLetters = 0;
        Shown.Text = text;
        aUi.m_state.SelectedIndex = (int)head;
    }
}
