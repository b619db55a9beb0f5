namespace tern.Game;

/// <summary>The help desk. It follows the conversation while it is open, and what it shows counts as read.</summary>
public sealed class SFeedBackWindow : SDialog<SFeedBackWindow, SUIFeedBack>
{
    private const float Pull = 90;
    private readonly List<SFeedBackItemView> items = [];
    private UiCommand send = null!;
    private int latest;
    private bool isPulled;

    private static SFeedback Client => SFeedback.Inst;

    protected override void OnCreate()
    {
        base.OnCreate();
        // The start screen leads here, too.
        LieOnTop();
        UI.m_buttonClose.Command = new UiCommand(Hide);
        UI.m_buttonSend.Command = send = new UiCommand(OnSend);
        _ = new SFeedBackScrollView(UI.m_scrollRect, OnScrollViewEnd);
    }

    protected override void OnBeforeShow()
    {
        Client.OnNewMessages += OnNewMessages;
        Fill();
    }

    protected override void OnClose() => Client.OnNewMessages -= OnNewMessages;

    // The login may come while the window is open.
    protected override void OnSecond() => send.IsAllowed = Client.Logged;

    /// <summary>Who reads further up is left there until there is something new.</summary>
    private void OnNewMessages(int aNewMessageCount)
    {
        if (Client.LatestMessageUid != latest) Fill();
    }

    private void Fill()
    {
        latest = Client.LatestMessageUid;
        if (Client.NewMessageCount > 0) Client.MarkAsRead();
        var messages = Client.Messages;
        while (items.Count < messages.Count)
        {
            items.Add(new SFeedBackItemView());
            UI.m_goContent.Add(items[^1].Node);
        }
        for (var i = 0; i < items.Count; i++)
        {
            items[i].Node.Visible = i < messages.Count;
            if (i < messages.Count) items[i].SetData(messages[i]);
        }
        ScrollToEnd();
    }

    private async Task OnSend()
    {
        var text = UI.m_inputSend.Text.Trim();
        if (text.Length == 0) return;
        if (await Client.Send(text)) UI.m_inputSend.Text = "";
        else SAccountActions.Tell("feedback.failed");
        Fill();
    }

    /// <summary>Pulled beyond its end, the list asks for what is new.</summary>
    private async Task OnScrollViewEnd()
    {
        if (isPulled || UI.m_scrollRect.Offset - UI.m_scrollRect.MaxOffset < Pull) return;
        isPulled = true;
        var mark = new SFeedBackItemView();
        mark.SetData(null);
        UI.m_goContent.Add(mark.Node);
        ScrollToEnd();
        try
        {
            Client.GetMessages();
            await this.Delay(2000);
        }
        finally
        {
            mark.Node.Destroy();
            isPulled = false;
        }
        ScrollToEnd();
    }

    // The new rows have their places only with the next layout.
    private void ScrollToEnd() => SHost.Current.Loop.DelayFrame(1).ContinueWith(_ => UI.m_scrollRect.ScrollTo(float.MaxValue, 0), TaskScheduler.FromCurrentSynchronizationContext());
}
