using System.Security.Cryptography;

namespace tern.Game;

/// <summary>
/// Platform accounts for a desktop that has none: a small panel lets the player pick one. Each has a token of its own, which
/// lies in a file that only the player can read.
/// </summary>
public sealed class SLocalSignIn : IPlatformSignIn
{
    private const string FileName = "accounts.json";
    private const int Most = 4;
    private const float RowHeight = 148;

    private static readonly string[] names = ["Robin", "Kim", "Sascha", "Alex"];

    private List<Known> accounts = [];

    public void Init() => accounts = SGlobalStorage.Inst.LoadJson<List<Known>>(FileName) ?? [];

    public void SignOut()
    {
    }

    public async Task<PlatformAccount?> Authenticate()
    {
        if (Present is { IsSpare: true } present)
        {
            present.IsSpare = false;
            Save();
        }
        var ui = SUIPlatformAccounts.CreateInstance()!;
        var chosen = await SOnTop.Ask<Known?>(ui, null, answer =>
        {
            var used = accounts.FindAll(static known => !known.IsSpare);
            foreach (var known in used)
            {
                var row = SUIPlatformAccount.CreateInstance()!;
                row.m_textName.Text = known.Name;
                row.m_use.Set(known == Present);
                row.m_button.Enabled = known != Present;
                row.m_button.Click += () => answer(known);
                ui.m_accounts.Insert(ui.m_accounts.Children.Count - 1, row);
            }
            ui.m_buttonNew.Visible = used.Count < Most;
            var spare = (Most - Math.Min(used.Count + 1, Most)) * RowHeight;
            ui.m_box.Height -= spare;
            ui.m_box.Y += spare / 2;
            ui.m_buttonNew.Click += () => answer(New());
            ui.m_buttonClose.Click += () => answer(null);
        });
        return chosen == null ? null : new PlatformAccount(chosen.Uid, chosen.Token, chosen.Name, Email: $"{chosen.Name}@tern.example", AuthCode: Secret());
    }

    /// <summary>The one that the player is signed in with.</summary>
    private Known? Present => accounts.Find(static known => known.Uid == SPlayer.Inst.GooglePlayUid);

    private static string Secret() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    /// <summary>Lies in the file before the server hears of it, or a game that ends right then would lose it.</summary>
    private Known New()
    {
        if (accounts.Find(static known => known.IsSpare) is { } spare) return spare;
        var made = new Known { Uid = "g" + Secret(), Token = Secret(), Name = names[accounts.Count], IsSpare = true };
        accounts.Add(made);
        Save();
        return made;
    }

    private void Save() => SGlobalStorage.Inst.SaveSecret(FileName, accounts);

    private sealed class Known
    {
        public string Uid = "";
        public string Token = "";
        public string Name = "";

        /// <summary>No player has been signed in with it yet: the next new one is this.</summary>
        public bool IsSpare;
    }
}
