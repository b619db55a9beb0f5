global using tern.Game;
global using tern.Log;
global using tern.Prefs;
