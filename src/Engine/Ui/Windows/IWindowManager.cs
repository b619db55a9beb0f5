namespace Quill.UI;

/// <summary>A stack of windows, the top one at 0, and the requests that change it.</summary>
public interface IWindowManager
{
    /// <summary>Whether the top window may be active.</summary>
    bool Activated { get; set; }

    /// <summary>The top window while it is visible.</summary>
    IWindow? Current { get; }

    int Count { get; }

    IEnumerator<IWindow> Visibles();

    IWindow Get(int index);

    void Add(IWindow window);

    bool Remove(IWindow window);

    IWindow RemoveAt(int index);

    bool Contains(IWindow window);

    int IndexOf(IWindow window);

    List<IWindow> Find(bool visible);

    List<T> FindAll<T>() where T : IWindow;

    void CloseAllWindows();

    void Clear();

    ITransition Show(IWindow window);

    ITransition Hide(IWindow window);

    ITransition Dismiss(IWindow window);
}
