namespace tern.Game;

/// <summary>A message in its bubble, which is as wide and high as the text.</summary>
public sealed class SFeedBackItemView
{
    private const float LeastHeight = 58;
    private const float Around = 56;
    private const float HeadHeight = 44;
    private const float Below = 24;
    private const float Above = 14;
    private const float WidestText = 584;

    private readonly SUIFeedBackMessage ui = SUIFeedBackMessage.CreateInstance()!;

    public UiComponent Node => ui;

    /// <param name="aData">None for the mark that new messages are being fetched.</param>
    public void SetData(SFeedbackMessage? aData)
    {
        ui.m_from.SelectedPage = aData == null ? SUIFeedBackMessage.from_update : aData.type == SFeedbackMessage.FromPlayer ? SUIFeedBackMessage.from_player : SUIFeedBackMessage.from_staff;
        if (aData == null)
        {
            ui.SetSize(ui.Width, 66);
            return;
        }
        var isPlayer = aData.type == SFeedbackMessage.FromPlayer;
        var (text, time, bubble) = isPlayer ? (ui.m_textProLeft, ui.m_textLeftTime, ui.m_leftBg) : (ui.m_textProRight, ui.m_textRightTime, ui.m_rightBg);
        SViewCtl.LoadHeadImageByUid(ui.m_imageLeftHead, SPlayer.Inst.Avatar);
        time.Text = DateTimeOffset.FromUnixTimeSeconds(aData.timestamp).UtcDateTime.ToString("yyyy-MM-dd HH:mm:ss", System.Globalization.CultureInfo.InvariantCulture);
        // What the desk says by itself is the name of a text: the language may have changed since.
        text.Text = (isPlayer ? null : SLocalization.Inst.FindText(aData.text)) ?? aData.text;
        Fit(text, bubble, isPlayer);
        ui.SetSize(ui.Width, HeadHeight + bubble.Height + Below);
    }

    private static void Fit(UiText text, UiNode bubble, bool isLeft)
    {
        var right = bubble.X + bubble.Width;
        text.MinScale = 1;
        text.SetSize(WidestText, text.Height);
        var size = text.TextSize;
        bubble.SetSize(size.X + Around, MathF.Max(size.Y + Above, LeastHeight));
        if (!isLeft) bubble.SetPosition(right - bubble.Width, bubble.Y);
        text.SetPosition(bubble.X + Around / 2, bubble.Y + (bubble.Height - size.Y) / 2 - 3);
    }
}
