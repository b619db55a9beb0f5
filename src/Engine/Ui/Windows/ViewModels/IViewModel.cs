using System.ComponentModel;

namespace Quill.UI.ViewModels;

/// <summary>What a screen shows and offers, without the screen.</summary>
public interface IViewModel : INotifyPropertyChanged, IDisposable;
