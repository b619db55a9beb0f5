namespace Quill.UI.ViewModels;

/// <summary>A question with up to three buttons. The first click closes it.</summary>
public class SAlertDialogViewModel : SViewModelBase
{
    private string? title;
    private string? message;
    private string? confirmButtonText;
    private string? neutralButtonText;
    private string? cancelButtonText;
    private bool canceledOnTouchOutside;
    private bool closed;
    private int result;
    private Action<int>? click;

    public virtual string? Title
    {
        get => title;
        set => Set(ref title, value);
    }

    public virtual string? Message
    {
        get => message;
        set => Set(ref message, value);
    }

    public virtual string? ConfirmButtonText
    {
        get => confirmButtonText;
        set => Set(ref confirmButtonText, value);
    }

    public virtual string? NeutralButtonText
    {
        get => neutralButtonText;
        set => Set(ref neutralButtonText, value);
    }

    public virtual string? CancelButtonText
    {
        get => cancelButtonText;
        set => Set(ref cancelButtonText, value);
    }

    public virtual bool CanceledOnTouchOutside
    {
        get => canceledOnTouchOutside;
        set => Set(ref canceledOnTouchOutside, value);
    }

    /// <summary>Called with the number of the button.</summary>
    public virtual Action<int>? Click
    {
        get => click;
        set => Set(ref click, value);
    }

    public virtual bool Closed
    {
        get => closed;
        protected set => Set(ref closed, value);
    }

    /// <summary>The button pressed last.</summary>
    public virtual int Result => result;

    public virtual void OnClick(int which)
    {
        result = which;
        try
        {
            Click?.Invoke(which);
        }
        catch
        {
            // Whatever the answer sets off, the dialog closes.
        }
        finally
        {
            Closed = true;
        }
    }
}
