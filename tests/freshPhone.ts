// The browser still holds what the test file before has stored.
localStorage.clear()
