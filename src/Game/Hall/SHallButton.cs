using Color = Microsoft.Xna.Framework.Color;

namespace tern.Game;

/// <summary>The button of one feature in the hall: it shows what the feature's row answers.</summary>
internal sealed class SHallButton
{
    private const string Clips = "event_icons";
    private const string Open = "1";
    private const string Locked = "idle";
    private const float SlideSeconds = 1;
    private const float LockedAlpha = 0.55f;
    private const int LockPause = 1000;
    private static readonly Color Multiplied = new(0x8C, 0xFF, 0x6A);

    private readonly SUIEventButton ui;
    private readonly UiButtonLook look;
    private readonly UiButtonLook grey;
    private readonly ClipPlayer? clips;
    private readonly SHallPadlock padlock;
    private readonly string gainClip;
    private bool? isLocked;

    public SHallButton(SUIEventButton aUi, SHallFeature aRow, bool aIsLeft)
    {
        (ui, Row) = (aUi, aRow);
        look = ui.Look!;
        grey = UiPackages.Current.Styles.Button("grey", ui.Size) with { Down = null };
        gainClip = aIsLeft ? "Left" : "Right";
        padlock = new SHallPadlock(aRow, ui.m_lock);
        ui.Command = new UiCommand(aRow.Press);
        // The picture of the layout comes alive: its parts are those of the clip that is named like it. Without one it stands still.
        var icon = Path.GetFileName(ui.m_icon.Picture!);
        if (!Assets.Current.Clips(Clips).Parts.ContainsKey(icon)) return;
        var figure = ClipFigure.Open($"{Clips}/{icon}");
        ui.m_figure.Content = figure;
        ui.m_icon.Visible = false;
        clips = figure.Clips[figure.Clips.File.Clips.First(clip => clip.Tracks.Any(track => figure.FindPart(track.Part) != null)).Animator];
    }

    public SHallFeature Row { get; }

    /// <summary>It has opened, and the player has not seen that yet.</summary>
    public bool IsUnlockDue => padlock.IsDue;

    /// <summary>Everything but the bar, which glides.</summary>
    public void Refresh()
    {
        ui.Visible = Row.IsOpen();
        if (!ui.Visible) return;
        // While the padlock falls off, the button stays as it was.
        var locked = padlock.IsClosed;
        ShowLocked(locked);
        ui.m_online.Set(Row.NeedsServer && !SPlayer.Inst.Connected);
        var badge = locked ? null : Row.BadgeText;
        ui.m_badge.Visible = badge != null;
        if (badge != null) ui.m_badge.Text = badge;
        var time = Row.IsUnlocked ? TimeText : LevelText;
        ui.m_tag.SelectedPage = !locked && Row.Bar != null ? SUIEventButton.tag_bar : time.Length > 0 ? SUIEventButton.tag_time : SUIEventButton.tag_off;
        if (!locked && Row.Bar is { } bar)
        {
            var (value, target) = bar();
            ui.m_bar.Text = time.Length > 0 ? time : $"{Math.Min(value, target)}/{target}";
        }
        else ui.m_time.Text = time;
    }

    /// <summary>Lets the bar glide to where the feature stands.</summary>
    public void Slide()
    {
        if (Row.Bar is not { } bar || isLocked != false) return;
        var (value, target) = bar();
        var fill = target > 0 ? Math.Clamp((float)value / target, 0, 1) : 0;
        if (MathF.Abs(fill - ui.m_bar.Value) > 0.001f && !Tweens.IsRunning(ui.m_bar)) _ = ui.m_bar.TweenValue(fill, SlideSeconds);
    }

    /// <summary>What a level has brought pops out and dives into the event.</summary>
    /// <param name="aGain">How much.</param>
    /// <param name="aIsMultiplied">A buff or an ad has made it more.</param>
    public async Task PlayGain(int aGain, bool aIsMultiplied)
    {
        if (aGain < 1 || !ui.IsOnScreen || isLocked != false) return;
        ui.m_gain.Text = $"+ {aGain}";
        ui.m_gain.Tint = aIsMultiplied ? Multiplied : Color.White;
        ui.m_gain.Visible = true;
        await ui.ClipSet!.Play(gainClip);
        ui.m_gain.Visible = false;
    }

    /// <summary>The padlock springs open. Once for each feature.</summary>
    public async Task EventLockEffect()
    {
        await padlock.Open(LockPause);
        Refresh();
        Slide();
    }

    private string LevelText => Row.Conditions().FirstOrDefault() is { } first ? SLocalization.Inst.GetFormattedText("unlocklevel", first.Value) : "";

    private string TimeText
    {
        get
        {
            if (Row.EndAt?.Invoke() is not (> 0 and var end)) return Row.Title.Length > 0 ? SLocalization.Inst.GetText(Row.Title) : "";
            return SViewCtl.GetFormatTimeLeft(end - STime.ServerNowAt());
        }
    }

    private void ShowLocked(bool locked)
    {
        if (isLocked == locked) return;
        isLocked = locked;
        ui.m_state.Set(locked);
        ui.Look = locked ? grey : look;
        ui.m_figure.Alpha = ui.m_icon.Alpha = locked ? LockedAlpha : 1;
        clips?.Play(locked ? Locked : Open).Forget();
        if (locked) padlock.Close();
    }
}
